import type { CSSProperties } from 'react'
import type { DeviceLayout, KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { getKeyPath } from '../../../store/pictures/getKeyPath.ts'
import { toHex } from '../../../utils/rgbNum.ts'
import { DISPLAY } from './fnKeys.ts'
import { capLegend, printWidth } from './legend.ts'
import { placedKeys } from './placedKeys.ts'
import './devicePicture.css'

interface Box {
  x: number
  y: number
  w: number
  h: number
}

const around = (boxes: Box[], space: number): Box => {
  const x = Math.min(...boxes.map((box) => box.x)) - space
  const y = Math.min(...boxes.map((box) => box.y)) - space
  return {
    x,
    y,
    w: Math.max(...boxes.map((box) => box.x + box.w)) + space - x,
    h: Math.max(...boxes.map((box) => box.y + box.h)) + space - y,
  }
}

const Cap = ({ x, y, w, h, keyName }: Box & { keyName: string }) => {
  const lines = capLegend(keyName, w)
  const size = Math.min(12, (w - 7) / Math.max(...lines.map(printWidth)), (h - 9) / lines.length)
  return (
    <g className={lines.some((line) => line.length > 1) ? 'cap wide' : 'cap'}>
      <rect x={x} y={y} width={w} height={h} rx={5} />
      <rect className="top" x={x + 2.5} y={y + 1.5} width={w - 5} height={h - 6} rx={4} />
      <text x={x + w / 2} y={y + (h - 3) / 2 - ((lines.length - 1) * size) / 2} fontSize={size}>
        {lines.map((line, place) => (
          <tspan key={line} x={x + w / 2} dy={place && size * 1.05}>
            {line}
          </tspan>
        ))}
      </text>
    </g>
  )
}

/** The parts of a knob stand side by side as narrow strips; together they are one round knob. */
const Knob = ({ parts }: { parts: Box[] }) => {
  const { x, y, w, h } = around(parts, 0)
  const radius = Math.min(w, h) / 2
  return (
    <g className="knob" transform={`translate(${x + w / 2} ${y + h / 2})`}>
      <circle r={radius} />
      <circle className="dial" r={radius * 0.78} />
      <path d={`M0 ${-radius * 0.7}V${-radius * 0.35}`} />
    </g>
  )
}

/** The parts of each knob: another knob in the same row stands further off. */
function knobsOf(strips: Box[]): Box[][] {
  const knobs: Box[][] = []
  for (const strip of strips) {
    const last = knobs.at(-1)?.at(-1)
    if (last && last.y === strip.y && strip.x - last.x < 3 * last.w) knobs.at(-1)?.push(strip)
    else knobs.push([strip])
  }
  return knobs
}

/** A keyboard as its layout describes it, on the canvas that the key tiles stand on. */
const Drawn = ({ deviceLayout, glow }: { deviceLayout: DeviceLayout; glow?: number }) => {
  const placed = placedKeys(deviceLayout)
  const controls = placed.filter(({ knob }) => knob)
  const isKnob = ({ btn, value }: KeyLayoutEntry) => !btn && value !== DISPLAY
  const body = around(placed, 10)
  return (
    <svg
      className="fill device-drawing"
      viewBox="0 0 871 288"
      aria-hidden
      style={glow === undefined ? undefined : ({ '--glow': toHex(glow) } as CSSProperties)}
    >
      <rect className="body" x={body.x} y={body.y} width={body.w} height={body.h} rx={12} />
      {placed
        .filter(({ knob }) => !knob)
        .map((key) => (
          <Cap key={`${key.x} ${key.y}`} {...key} />
        ))}
      {knobsOf(controls.filter(isKnob)).map((parts) => (
        <Knob key={`${parts[0]?.x} ${parts[0]?.y}`} parts={parts} />
      ))}
      {controls
        .filter((control) => !isKnob(control))
        .map(({ x, y, w, h, value }) => (
          <rect
            key={`${x} ${y}`}
            className={value === DISPLAY ? 'dot-display' : 'side-button'}
            {...{ x, y }}
            width={w}
            height={h}
            rx={3}
          />
        ))}
    </svg>
  )
}

interface DevicePictureProps {
  device: DeviceTypeRecord
  animated?: boolean
  /** The colour of the light under the keys, 0xRRGGBB; shown on a drawn device. */
  glow?: number
}

/** The company's own picture of the device, or a drawing that follows its keys. */
export const DevicePicture = ({ device, animated, glow }: DevicePictureProps) => {
  const own = (animated && getKeyPath(device.name, 'gif')) || getKeyPath(device.name)
  const file = own ?? (device.type === 'mouse' ? res.img.default_mouse : undefined)
  if (!file) return <Drawn deviceLayout={res.键鼠坐标.get(device.name)} glow={glow} />
  return <img className={`fill device-photo ${device.type}`} src={file} alt="" draggable={false} />
}
