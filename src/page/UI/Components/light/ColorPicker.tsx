import { type PointerEvent, useState } from 'react'
import { res } from '../../../res/index.ts'
import { numToRgb, rgbToNum } from '../../../unitys/rgbNum.ts'
import { fromHex, type Hsv, hsvToRgb, rgbToHsv, toHex } from './colour.ts'
import './colorPicker.css'

interface ColorPickerProps {
  /** 0xRRGGBB. */
  color: number
  /** Called when the user lets go, so that a gesture costs the device one write. */
  setColor: (color: number) => void
}

const PRESETS = [0xff0000, 0xff8000, 0xffff00, 0x00ff00, 0x00ffff, 0x0000ff, 0x8000ff, 0xff00ff, 0xffffff]

const numberOf = (hsv: Hsv) => {
  const { r, g, b } = hsvToRgb(hsv)
  return rgbToNum(r, g, b)
}

/** A ring of hues around a field of saturation and brightness. */
export function ColorPicker({ color, setColor }: ColorPickerProps) {
  const [hsv, setHsv] = useState(() => rgbToHsv(numToRgb(color)))
  const [typed, setTyped] = useState<string>()
  const shown = numberOf(hsv)

  const choose = (chosen: number) => {
    setHsv(rgbToHsv(numToRgb(chosen)))
    setColor(chosen)
  }
  /** Follows the pointer from a press on, also outside. */
  const dragging = (follow: (x: number, y: number) => Partial<Hsv>) => {
    const move = (event: PointerEvent<HTMLElement>) => {
      if (!event.currentTarget.hasPointerCapture(event.pointerId)) return
      const box = event.currentTarget.getBoundingClientRect()
      setHsv({ ...hsv, ...follow((event.clientX - box.left) / box.width, (event.clientY - box.top) / box.height) })
    }
    return {
      onPointerDown: (event: PointerEvent<HTMLElement>) => {
        event.currentTarget.setPointerCapture(event.pointerId)
        move(event)
      },
      onPointerMove: move,
      onPointerUp: () => setColor(shown),
    }
  }
  const percent = (part: number) => Math.min(100, Math.max(0, part * 100))

  return (
    <div className="picker">
      <div className="picker-wheel">
        <div
          className="picker-ring"
          {...dragging((x, y) => ({ h: (Math.atan2(y - 0.5, x - 0.5) * (180 / Math.PI) + 360) % 360 }))}
        />
        <span className="picker-hue" style={{ rotate: `${hsv.h}deg` }} />
        <div
          className="picker-field"
          style={{ backgroundColor: `hsl(${hsv.h} 100% 50%)` }}
          {...dragging((x, y) => ({ s: percent(x), v: percent(1 - y) }))}
        >
          <span style={{ left: `${hsv.s}%`, top: `${100 - hsv.v}%`, background: toHex(shown) }} />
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

interface PopColorPickerProps extends ColorPickerProps {
  /** The accessible name of the swatch. */
  label: string
  /** Where the picker opens. */
  direction?: 'up' | 'down'
}

/** A colour with a picker that opens beside it. */
export const PopColorPicker = ({ label, color, setColor, direction = 'down' }: PopColorPickerProps) => (
  <span className="colour-swatch">
    <button type="button" aria-label={label} popoverTarget={`picker ${label}`} style={{ background: toHex(color) }} />
    <span id={`picker ${label}`} popover="auto" className={`picker-box ${direction}`}>
      <ColorPicker key={color} color={color} setColor={setColor} />
    </span>
  </span>
)
