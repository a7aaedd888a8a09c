import type { DeviceLayout, KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { HidCode } from '../../../../catalogue/keyValue.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import type { KeyMode } from '../../../wq/tiles.tsx'
import { FN } from '../keyPath/fnKeys.ts'
import { spokenLegend } from '../keyPath/legend.ts'
import { placedKeys } from '../keyPath/placedKeys.ts'

/** A key, named by its value and by which of several keys with that value it is. */
export interface KeyMark {
  hid: HidCode
  index?: number
  mode?: KeyMode
  /** What the key does now. */
  tip?: string
}

type KeyHandler = (
  hid: HidCode,
  name: string,
  x: number,
  y: number,
  w: number,
  h: number,
  index: number | undefined,
) => void

interface KeyboardBlocksProps {
  deviceLayout: DeviceLayout
  changedValue: readonly KeyMark[]
  /** "Home" is the page on which keys are reassigned; the others paint them. */
  mode: 'Home' | 'Monochrome' | 'Custom'
  clickHandle?: KeyHandler
  mouseDown?: KeyHandler
  mouseUp?: KeyHandler
}

const plain = {
  Home: { color: '', type: 'Default' },
  Custom: { color: '', type: 'Default' },
  Monochrome: { color: '#4cd7c7', type: 'CustomLight' },
} satisfies Record<string, KeyMode>

const forbidden: KeyMode = { color: '#ff0000', type: 'Forbidden' }

/** One tile over each key of the device picture. */
export function KeyboardBlocks({ deviceLayout, changedValue, mode, ...handlers }: KeyboardBlocksProps) {
  const { isKeyStore } = useStore()
  const home = mode === 'Home'

  const tile = ({ value, keyName, index, x, y, w, h, knob, btn, ban, userColor }: KeyLayoutEntry, place: number) => {
    if (!home && knob && !userColor) return null
    const mark = changedValue.find((changed) => changed.hid === value && changed.index === index)
    const call = (handler?: KeyHandler) => () => handler?.(value, keyName, x, y, w, h, index)
    return (
      <wq.KeyboardBlock
        key={place}
        {...{ x, y, w, h }}
        label={spokenLegend(keyName)}
        tip={mark?.tip}
        mode={(home && value === FN) || ban ? forbidden : (mark?.mode ?? plain[mode])}
        clickHandle={() => {
          isKeyStore.setIsKnobKey(knob === true && btn !== true)
          call(handlers.clickHandle)()
        }}
        mouseDown={call(handlers.mouseDown)}
        mouseUp={call(handlers.mouseUp)}
      />
    )
  }
  return placedKeys(deviceLayout).map(tile)
}
