import { observer } from 'mobx-react-lite'
import { type KeyboardEvent, type PointerEvent, useLayoutEffect, useMemo, useRef, type WheelEvent } from 'react'
import { res } from '../../../res/index.ts'
import { drawTypeArr2fbuf, fbuf2DrawTypeArr } from '../../../store/pictures/imgApi.ts'
import { useStore } from '../../../store/store.ts'
import { toHex } from '../light/colour.ts'
import { importFile } from './loadPicture.ts'
import { paintFrame } from './paintFrame.ts'
import { currentScreen, pitchOf } from './screen.ts'
import { type Cell, strokeCells } from './stroke.ts'
import { useZoomedView } from './useZoomedView.ts'

/** One notch of a mouse wheel. */
const NOTCH = 100
const WHITE = 0xffffff

/** The frame being edited, at the pixels of the keyboard's screen. */
export const DrawingSurface = observer(() => {
  const { drawStore } = useStore()
  const { currentDrawArr, drawColor, drawWeight, selectTool, zoom } = drawStore
  const screen = currentScreen()
  const { kbW, kbH, isRgb, size } = screen
  const pitch = pitchOf(screen)
  const side = pitch * zoom
  const width = pitch * kbW
  const height = pitch * kbH

  const canvas = useRef<HTMLCanvasElement>(null)
  const stroke = useRef<{ cells: Set<number>; last?: Cell }>(undefined)
  const view = useZoomedView(width, height)

  const pixels = useMemo(() => {
    const drawn = fbuf2DrawTypeArr(currentDrawArr, kbW, kbH)
    // A dot of one colour is lit by whatever is not black.
    return isRgb ? drawn : drawn.map((pixel) => ({ ...pixel, rgb: pixel.rgb && WHITE }))
  }, [currentDrawArr, kbW, kbH, isRgb])
  useLayoutEffect(() => {
    if (canvas.current) paintFrame(canvas.current, pixels, kbW, side, (pitch - size) * zoom)
  }, [pixels, kbW, side, pitch, size, zoom])

  /** Where the pointer is in the view, however the page is scaled. */
  const placeInView = (event: PointerEvent | WheelEvent): Cell => {
    const box = event.currentTarget.getBoundingClientRect()
    const scale = (width + 1) / box.width
    return { x: (event.clientX - box.left) * scale, y: (event.clientY - box.top) * scale }
  }

  const draw = (event: PointerEvent) => {
    const surface = canvas.current?.getContext('2d')
    if (!surface || !stroke.current) return
    const { x, y } = placeInView(event)
    const to = { x: Math.floor((x - view.left) / side), y: Math.floor((y - view.top) / side) }
    surface.fillStyle = toHex(drawColor)
    for (const cell of strokeCells(drawWeight, to, stroke.current.last)) {
      if (cell.x < 0 || cell.y < 0 || cell.x >= kbW || cell.y >= kbH) continue
      surface.fillRect(cell.x * side, cell.y * side, side, side)
      stroke.current.cells.add(cell.y * kbW + cell.x)
    }
    stroke.current.last = to
  }

  const startStroke = (event: PointerEvent) => {
    drawStore.addRecallArr(currentDrawArr)
    const cells = new Set<number>()
    stroke.current = { cells }
    draw(event)
    const finish = () => {
      stroke.current = undefined
      const drawn = pixels.map((pixel, at) => (cells.has(at) ? { ...pixel, rgb: drawColor } : pixel))
      drawStore.draw(drawTypeArr2fbuf(drawn, kbW, kbH))
    }
    window.addEventListener('pointerup', finish, { once: true })
  }

  const press = (event: PointerEvent) => {
    if (event.button !== 0) return
    if (view.panMode) view.startPan(placeInView(event))
    else startStroke(event)
  }
  const move = (event: PointerEvent<HTMLElement>) => {
    event.currentTarget.focus({ preventScroll: true })
    if (!view.pan(placeInView(event))) draw(event)
  }
  const leave = () => {
    view.endPan()
    if (stroke.current) stroke.current.last = undefined
  }

  const onKeyDown = (event: KeyboardEvent) => {
    const command = event.ctrlKey || event.metaKey
    if (event.key === ' ') view.setPanMode(true)
    else if (command && event.key === 'z') drawStore.recall()
    else if (command && event.key === 'y') drawStore.resume()
    else return
    event.preventDefault()
  }

  const pointer = `url("${selectTool === 0 ? res.img.paint : res.img.eraser}") 10 25, crosshair`
  return (
    <div
      role="application"
      aria-label={res.text.画板模式()}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: it takes the keys for undo, redo and moving the surface
      tabIndex={0}
      className="drawing-view"
      style={{ width: width + 1, height: height + 1, cursor: view.panMode ? 'move' : pointer }}
      onPointerDown={press}
      onPointerMove={move}
      onPointerUp={view.endPan}
      onPointerLeave={leave}
      onWheel={(event) => Math.abs(event.deltaY) >= NOTCH && view.zoomAt(placeInView(event), -Math.sign(event.deltaY))}
      onKeyDown={onKeyDown}
      onKeyUp={(event) => event.key === ' ' && view.setPanMode(false)}
      onDragOver={(event) => event.preventDefault()}
      onDrop={(event) => {
        event.preventDefault()
        const [file] = event.dataTransfer.files
        if (file) void importFile(file)
      }}
    >
      <canvas ref={canvas} style={{ left: view.left, top: view.top }} />
    </div>
  )
})
