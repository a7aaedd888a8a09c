import { type PointerEvent, type ToggleEvent, useEffect, useId, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import { res } from '../../../res/index.ts'
import { fromHex, numToRgb, rgbToNum, toHex } from '../../../utils/rgbNum.ts'
import { type Hsv, hsvToRgb, rgbToHsv } from './colour.ts'
import './colorPicker.css'

interface ColorPickerProps {
  /** 0xRRGGBB. */
  color: number
  /** Called when the user lets go, so that a gesture costs the device one write. Answer that write's promise. */
  setColor: (color: number) => unknown
  /** A press elsewhere acts also while a colour is being written. */
  sparesPress?: boolean
}

const PRESETS = [0xff0000, 0xff8000, 0xffff00, 0x00ff00, 0x00ffff, 0x0000ff, 0x8000ff, 0xff00ff, 0xffffff]

/** Both forms of a colour: neither follows exactly from the other, and a grey has no hue. */
interface Colour {
  rgb: number
  hsv: Hsv
}

const ofNumber = (rgb: number): Colour => ({ rgb, hsv: rgbToHsv(numToRgb(rgb)) })
const ofHsv = (hsv: Hsv): Colour => {
  const { r, g, b } = hsvToRgb(hsv)
  return { rgb: rgbToNum(r, g, b), hsv }
}

/** The inner edge of the ring, as a part of its width. A press further in is none on the ring. */
const RING_EDGE = 0.39

/** A ring of hues around a field of saturation and brightness. */
export function ColorPicker({ color, setColor, sparesPress }: ColorPickerProps) {
  const [made, setMade] = useState<Colour>()
  const [typed, setTyped] = useState<string>()
  const field = useRef<HTMLInputElement>(null)
  /** Gestures and writes that are under way. Without one, the holder's colour shows. */
  const [unsettled, setUnsettled] = useState(0)
  const { rgb: shown, hsv } = made && (unsettled > 0 || made.rgb === color) ? made : ofNumber(color)

  const begin = () => setUnsettled((count) => count + 1)
  const report = async (chosen: number) => {
    try {
      await setColor(chosen)
    } finally {
      setUnsettled((count) => count - 1)
    }
  }
  const choose = (chosen: number) => {
    begin()
    setMade(ofNumber(chosen))
    void report(chosen)
  }

  // The pointer's next press may paint with the typed colour, so it finds that taken. The loading layer of a write would
  // take the press: where it may, a whole colour is written as soon as the pointer moves.
  const isTyped = typed !== undefined
  const isWritten = !sparesPress && isTyped && typed.length > 5 && fromHex(typed) !== undefined
  useEffect(() => {
    if (!isTyped) return
    const leave = ({ target }: Event) => target !== field.current && field.current?.blur()
    if (isWritten) window.addEventListener('pointermove', leave)
    window.addEventListener('pointerdown', leave, true)
    return () => {
      window.removeEventListener('pointermove', leave)
      window.removeEventListener('pointerdown', leave, true)
    }
  }, [isTyped, isWritten])

  /** Follows the pointer from a press on, also outside. */
  const dragging = (follow: (x: number, y: number) => Partial<Hsv>, isInside = (_x: number, _y: number) => true) => {
    const placeIn = (event: PointerEvent<HTMLElement>) => {
      const box = event.currentTarget.getBoundingClientRect()
      return [(event.clientX - box.left) / box.width, (event.clientY - box.top) / box.height] as const
    }
    const move = (event: PointerEvent<HTMLElement>) => {
      if (!event.currentTarget.hasPointerCapture(event.pointerId)) return
      // Drawn at once, since the release takes what is shown, and can follow in the same moment.
      flushSync(() => setMade(ofHsv({ ...hsv, ...follow(...placeIn(event)) })))
    }
    return {
      onPointerDown: (event: PointerEvent<HTMLElement>) => {
        if (event.button !== 0 || !isInside(...placeIn(event))) return
        begin()
        event.currentTarget.setPointerCapture(event.pointerId)
        move(event)
      },
      onPointerMove: move,
      onLostPointerCapture: () => report(shown),
    }
  }
  const percent = (part: number) => Math.min(100, Math.max(0, part * 100))
  /** A grey or black would stay what it is: turned on the ring, it becomes the pure hue. */
  const turn = (x: number, y: number) => ({
    h: (Math.atan2(y - 0.5, x - 0.5) * (180 / Math.PI) + 360) % 360,
    s: hsv.s || 100,
    v: hsv.v || 100,
  })

  return (
    <div className="picker">
      <div className="picker-wheel">
        <div className="picker-ring" {...dragging(turn, (x, y) => Math.hypot(x - 0.5, y - 0.5) > RING_EDGE)} />
        <span className="picker-hue" style={{ rotate: `${hsv.h}deg` }} />
        <div
          className="picker-field"
          style={{ backgroundColor: `hsl(${hsv.h} 100% 50%)` }}
          {...dragging((x, y) => ({ s: percent(x), v: percent(y) }))}
        >
          <span style={{ left: `${hsv.s}%`, top: `${hsv.v}%`, background: toHex(shown) }} />
        </div>
      </div>
      <div className="picker-presets">
        {PRESETS.map((preset) => (
          <button
            key={preset}
            type="button"
            aria-label={toHex(preset)}
            style={{ background: toHex(preset) }}
            onClick={() => choose(preset)}
          />
        ))}
      </div>
      <input
        ref={field}
        aria-label={res.text.选择颜色()}
        value={typed ?? toHex(shown)}
        onChange={(event) => setTyped(event.target.value)}
        onKeyDown={(event) => event.key === 'Enter' && event.currentTarget.blur()}
        onBlur={() => {
          const chosen = fromHex(typed ?? '')
          setTyped(undefined)
          if (chosen !== undefined) choose(chosen)
        }}
      />
    </div>
  )
}

/** Turns an opened box's pointer to what it belongs to, also where the window's edge moved the box. */
function aim({ currentTarget: box, newState }: ToggleEvent<HTMLElement>): void {
  const anchor = box.parentElement?.getBoundingClientRect()
  if (newState !== 'open' || !anchor) return
  const { left, width } = box.getBoundingClientRect()
  box.style.setProperty('--pointer', `${((anchor.left + anchor.width / 2 - left) / width) * 100}%`)
}

interface PopColorPickerProps extends ColorPickerProps {
  /** The accessible name of the swatch. */
  label: string
  /** Where the picker opens. */
  direction?: 'up' | 'down'
}

/** A colour with a picker that opens beside it. */
export function PopColorPicker({ label, direction = 'down', ...picker }: PopColorPickerProps) {
  const id = useId()
  return (
    <span className="colour-swatch">
      <button type="button" aria-label={label} popoverTarget={id} style={{ background: toHex(picker.color) }} />
      <span id={id} popover="auto" className={`picker-box ${direction}`} onToggle={aim}>
        <ColorPicker {...picker} />
      </span>
    </span>
  )
}

interface KeyColorPickerProps extends ColorPickerProps {
  /** The key's place on the keyboard's picture. */
  place: KeyLayoutEntry
  close: () => void
}

/** A picker above a key, open from the start. */
export function KeyColorPicker({ place: { x, y, w, h }, close, ...picker }: KeyColorPickerProps) {
  const box = useRef<HTMLSpanElement>(null)
  useEffect(() => {
    box.current?.showPopover()
    box.current?.querySelector('button')?.focus()
  }, [])
  return (
    <span className="colour-swatch key" style={{ left: x, top: y, width: w, height: h }}>
      <span
        ref={box}
        popover="auto"
        className="picker-box up"
        onToggle={(event) => {
          aim(event)
          if (event.newState === 'closed') close()
        }}
      >
        <ColorPicker {...picker} sparesPress />
      </span>
    </span>
  )
}
