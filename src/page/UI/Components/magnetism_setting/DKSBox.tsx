import { type PointerEvent, useState } from 'react'
import { flushSync } from 'react-dom'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { byteOf, fieldsOf, POINTS, spanOf, withSpan } from './triggerByte.ts'

interface DKSBoxProps {
  /** The slot's function in words. */
  name: string
  /** The slot's trigger byte. */
  value: number
  setValue: (value: number) => void
  configBoxHighLight: boolean
  configBoxClickHandle: () => void
  disabled: boolean
}

const COLUMN = 100
const DOT = 25
const START = 37.5

interface Drag {
  point: number
  from: number
  width: number
}

/** One function of a key and the points of the travel between which it acts. */
export function DKSBox(props: DKSBoxProps) {
  const { name, value, setValue, configBoxHighLight, configBoxClickHandle, disabled } = props
  const [drag, setDrag] = useState<Drag>()
  const fields = fieldsOf(value)
  const widthOf = (point: number) => Math.max(DOT, (spanOf(fields, point) - 1) * COLUMN)
  const longest = (point: number) => (POINTS - 1 - point) * COLUMN

  const start = (event: PointerEvent, point: number) => {
    if (event.button !== 0) return
    event.currentTarget.setPointerCapture(event.pointerId)
    setDrag({ point, from: event.clientX, width: widthOf(point) })
  }
  const move = (event: PointerEvent) => {
    if (!drag) return
    const moved = (event.clientX - drag.from) / event.currentTarget.currentCSSZoom
    const width = Math.min(longest(drag.point), Math.max(DOT, widthOf(drag.point) + moved))
    // Drawn at once, since the release takes what is shown, and can follow in the same moment.
    flushSync(() => setDrag({ ...drag, width }))
  }
  const drop = () => {
    if (!drag) return
    setDrag(undefined)
    setValue(byteOf(withSpan(fields, drag.point, 1 + Math.ceil(drag.width / COLUMN - 0.5))))
  }

  const point = (at: number) => {
    const left = at * COLUMN + START
    const label = `${name} ${at + 1}`
    if (!fields[at]) {
      return (
        <button
          key={at}
          type="button"
          className="dks-point"
          aria-label={label}
          aria-pressed={false}
          disabled={disabled}
          style={{ left, backgroundImage: `url("${res.img.trigger_add}")` }}
          onClick={() => setValue(byteOf(fields.with(at, 1)))}
        />
      )
    }
    const width = drag?.point === at ? drag.width : widthOf(at)
    const resize = (by: number) => {
      const span = Math.min(POINTS - at, Math.max(1, spanOf(fields, at) + by))
      setValue(byteOf(withSpan(fields, at, span)))
    }
    return (
      <div key={at} className="dks-bar" style={{ left, width, zIndex: POINTS - at }}>
        <button
          type="button"
          aria-label={label}
          aria-pressed
          onClick={() => setValue(byteOf(fields.with(at, 0)))}
          onKeyDown={({ key }) => {
            if (key === 'ArrowRight') resize(1)
            if (key === 'ArrowLeft') resize(-1)
          }}
        />
        {at < POINTS - 1 && (
          <span onPointerDown={(event) => start(event, at)} onPointerMove={move} onLostPointerCapture={drop} />
        )}
      </div>
    )
  }
  return (
    <div className="dks-row">
      <wq.ButtonELL
        relative
        w={150}
        h={30}
        mode={configBoxHighLight ? 'KeyTip' : 'StrokeSetting'}
        text={name}
        isDisabled={disabled}
        clickHandle={configBoxClickHandle}
      />
      <div className="dks-strip">{fields.map((_, at) => point(at))}</div>
    </div>
  )
}
