import { useState } from 'react'
import { useStore } from '../../../store/store.ts'
import type { Cell } from './stroke.ts'

/** Where the zoomed surface lies in its view of `width` x `height`, which it always covers. */
export function useZoomedView(width: number, height: number) {
  const { drawStore } = useStore()
  const { zoom } = drawStore
  const [offset, setOffset] = useState({ x: 0, y: 0 })
  const [panMode, setPanMode] = useState(false)
  const [panFrom, setPanFrom] = useState<Cell>()
  const left = Math.min(0, Math.max(width - width * zoom, offset.x))
  const top = Math.min(0, Math.max(height - height * zoom, offset.y))

  return {
    left,
    top,
    /** The pointer moves the surface instead of drawing. */
    panMode,
    setPanMode,
    startPan: setPanFrom,
    endPan: () => setPanFrom(undefined),
    /** False when the surface is not being moved. */
    pan(to: Cell): boolean {
      if (!panFrom) return false
      setOffset({ x: left + to.x - panFrom.x, y: top + to.y - panFrom.y })
      setPanFrom(to)
      return true
    },
    /** The point at `place` stays where it is. */
    zoomAt({ x, y }: Cell, steps: number): void {
      drawStore.setZoom(zoom + steps)
      const growth = drawStore.zoom / zoom
      setOffset({ x: x - (x - left) * growth, y: y - (y - top) * growth })
    },
  }
}
