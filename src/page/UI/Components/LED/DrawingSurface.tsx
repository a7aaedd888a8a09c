import { observer } from 'mobx-react-lite'
import { type KeyboardEvent, type PointerEvent, useLayoutEffect, useMemo, useRef, type WheelEvent } from 'react'
import { res } from '../../../res/index.ts'
import { colourAt, pictureOf, shownOn } from '../../../store/pictures/picture.ts'
import { useStore } from '../../../store/store.ts'
import { toHex } from '../../../utils/rgbNum.ts'
import { importFile } from '../works/importFile.ts'
import { paintFrame } from './paintFrame.ts'
import { pitchOf } from './screen.ts'
import { type Cell, strokeCells } from './stroke.ts'
import { useZoomedView } from './useZoomedView.ts'

/** One notch of a mouse wheel. */
const NOTCH = 100

/** The letter that is pressed with Ctrl; in a script without Latin letters, the one that has its place. */
function commandOf({ ctrlKey, metaKey, shiftKey, key, code }: KeyboardEvent): string | undefined {
  if (!(ctrlKey || metaKey) || shiftKey) return undefined
  return (/^[ -~]$/.test(key) ? key : code.replace('Key', '')).toLowerCase()
}

/** The frame being edited, at the pixels of the keyboard's screen. */
export const DrawingSurface = observer(() => {
  const { drawStore } = useStore()
  const { currentDrawArr, penColour, drawWeight, screen, selectTool, zoom } = drawStore
  const { kbW, kbH, size } = screen
  const pitch = pitchOf(screen)
  const side = pitch * zoom
  const width = pitch * kbW
  const height = pitch * kbH

  const canvas = useRef<HTMLCanvasElement>(null)
  /** Of one pointer: a palm or a second finger has no part in it. */
  const stroke = useRef<{ pointer: number; cells: Set<number>; last?: Cell }>(undefined)
  const view = useZoomedView(width, height)

  const shown = useMemo(() => shownOn(screen, currentDrawArr), [screen, currentDrawArr])
  useLayoutEffect(() => {
    if (canvas.current) paintFrame(canvas.current, shown, side, (pitch - size) * zoom)
  }, [shown, side, pitch, size, zoom])

  /** Where the pointer is in the view, however the page is scaled. */
  const placeInView = (
    event: PointerEvent | WheelEvent,
    { clientX, clientY }: MouseEvent = event.nativeEvent,
  ): Cell => {
    const box = event.currentTarget.getBoundingClientRect()
    const scale = (width + 1) / box.width
    return { x: (clientX - box.left) * scale, y: (clientY - box.top) * scale }
  }

  const draw = (event: PointerEvent) => {
    const surface = canvas.current?.getContext('2d')
    if (!surface || stroke.current?.pointer !== event.pointerId) return
    surface.fillStyle = toHex(penColour)
    // A quick hand or a busy page makes one event of several movements.
    for (const movement of [...event.nativeEvent.getCoalescedEvents(), event.nativeEvent]) {
      const { x, y } = placeInView(event, movement)
      const to = { x: Math.floor((x - view.left) / side), y: Math.floor((y - view.top) / side) }
      for (const cell of strokeCells(drawWeight, to, stroke.current.last)) {
        if (cell.x < 0 || cell.y < 0 || cell.x >= kbW || cell.y >= kbH) continue
        surface.fillRect(cell.x * side, cell.y * side, side, side)
        stroke.current.cells.add(cell.y * kbW + cell.x)
      }
      stroke.current.last = to
    }
  }

  const press = (event: PointerEvent) => {
    if (event.button !== 0 || stroke.current) return
    if (view.panMode) return view.startPan(placeInView(event))
    event.currentTarget.setPointerCapture(event.pointerId)
    stroke.current = { pointer: event.pointerId, cells: new Set() }
    draw(event)
  }
  const finishStroke = ({ pointerId }: PointerEvent) => {
    if (stroke.current?.pointer !== pointerId) return
    const { cells } = stroke.current
    stroke.current = undefined
    drawStore.addRecallArr(currentDrawArr)
    drawStore.draw(pictureOf(shown, (x, y) => (cells.has(y * kbW + x) ? penColour : colourAt(shown, x, y))))
  }
  const move = (event: PointerEvent<HTMLElement>) => {
    event.currentTarget.focus({ preventScroll: true })
    if (!view.pan(placeInView(event))) draw(event)
  }

  const onKeyDown = (event: KeyboardEvent) => {
    const command = commandOf(event)
    if (event.key === ' ') view.setPanMode(true)
    else if (command === 'z') drawStore.recall()
    else if (command === 'y') drawStore.resume()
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
      onPointerLeave={view.endPan}
      onLostPointerCapture={finishStroke}
      onBlur={() => view.setPanMode(false)}
      onWheel={(event) => Math.abs(event.deltaY) >= NOTCH && view.zoomAt(placeInView(event), -Math.sign(event.deltaY))}
      onKeyDown={onKeyDown}
      onKeyUp={(event) => event.key === ' ' && view.setPanMode(false)}
      onDragOver={(event) => event.preventDefault()}
      onDrop={(event) => {
        event.preventDefault()
        importFile(event.dataTransfer.files, drawStore.load)
      }}
    >
      <canvas ref={canvas} style={{ left: view.left, top: view.top }} />
    </div>
  )
})
