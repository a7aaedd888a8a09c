import type { DeviceLayout, KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { HidCode } from '../../../../catalogue/keyValue.ts'
import { res } from '../../../res/index.ts'
import { isSameKey } from '../../../store/pictures/keyColours.ts'
import { wq } from '../../../wq/index.ts'
import type { KeyMode } from '../../../wq/tiles.tsx'
import { DISPLAY, FN } from '../keyPath/fnKeys.ts'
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

interface KeyboardBlocksProps {
  deviceLayout: DeviceLayout
  changedValue: readonly KeyMark[]
  /** Keys are reassigned on "Home", else painted. */
  mode: 'Home' | 'Custom'
  clickHandle: (key: KeyLayoutEntry) => void
}

const forbidden: KeyMode = { color: '#ff0000', type: 'Forbidden' }

/** One tile over each key of the device picture. */
export function KeyboardBlocks({ deviceLayout, changedValue, mode, clickHandle }: KeyboardBlocksProps) {
  const home = mode === 'Home'

  const tile = (key: KeyLayoutEntry, place: number) => {
    const { value, keyName, index, x, y, w, h, knob, ban, userColor } = key
    if (!home && knob && !userColor) return null
    const mark = changedValue.find((changed) => isSameKey(changed, { hid: value, index }))
    return (
      <wq.KeyboardBlock
        key={place}
        {...{ x, y, w, h }}
        label={value === DISPLAY ? res.text.画板模式() : spokenLegend(keyName)}
        tip={mark?.tip}
        mode={(home && value === FN) || ban ? forbidden : mark?.mode}
        clickHandle={() => clickHandle(key)}
      />
    )
  }
  return placedKeys(deviceLayout).map(tile)
}
