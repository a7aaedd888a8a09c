/*
 * Lays one transparent button over each key of the device picture and colours it by what the
 * current layer stores for that key. The fill tells of functions and assignments, the frame of the
 * current choice or of a travel that was set. A click only hands the layout entry to the parent,
 * which decides whether the key may be picked.
 */
import { observer } from 'mobx-react-lite'
import type { CSSProperties } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { ConfigValue, KeyAddress } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { useStore } from '../../../store/store.ts'
import { getMagnetismMode, ownSetting } from '../../utils/magnetism.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { spokenLegend } from '../keyPath/legend.ts'
import { placedKeys } from '../keyPath/placedKeys.ts'

interface KeyboardBlocksHallProps {
  current: KeyAddress | 'all' | undefined
  /** Frames the keys whose travel was set. */
  showsTravel: boolean
  isDisabled: boolean
  clickHandle: (key: KeyLayoutEntry) => void
}

/**
 * Types missing here fall back to CHANGED. Colours must be six-digit hex, because the button
 * appends 66 for 40% opacity: #ff0000 becomes #ff000066.
 */
const fills: Partial<Record<ConfigValue['type'], string>> = { ConfigUnknown: '#ff0000', forbidden: '#ffff00' }
const CHANGED = '#23FFE9'

/** The device picture on which a key is picked for its switch settings. Knobs have none. */
export const KeyboardBlocksHall = observer(
  ({ current, showsTravel, isDisabled, clickHandle }: KeyboardBlocksHallProps) => {
    const { deviceStore } = useStore()
    const { currentDev, currentProfile, devConfigList } = deviceStore
    const device = currentDev?.deviceType
    if (!device) return null
    const layer = devConfigList[currentProfile]

    // A key's own dynamic setting wins over its assignment; a key with neither gets no fill.
    const fillOf = (key: KeyAddress): string | undefined => {
      const own = ownSetting(layer, key)
      if (own?.mode === 'normal' && own.option !== 'normal') return CHANGED
      const assignment = layer?.value?.find(isKey(key))
      return assignment && (fills[assignment.type] ?? CHANGED)
    }
    const isCurrent = (key: KeyAddress) => current === 'all' || (current !== undefined && isKey(key)(current))
    // The white frame of the current key hides the yellow one, so a chosen key doesn't show
    // whether its travel was set.
    const frameOf = (key: KeyAddress): string => {
      if (isCurrent(key)) return '#fff'
      const setting = getMagnetismMode(layer, key)
      return showsTravel && (setting?.option === 'normal' || setting?.fire) ? '#ffff0099' : 'transparent'
    }
    return (
      <>
        <DevicePicture device={device} />
        {placedKeys(res.键鼠坐标.get(device.name)).map((entry) => {
          const { keyName, value, index, x, y, w, h, knob } = entry
          if (knob) return null
          const key = { original: value, index }
          const fill = fillOf(key)
          // The button is only marked as disabled for assistive technology, which doesn't stop
          // clicks, so onClick has to test isDisabled itself.
          return (
            <button
              key={`${x} ${y}`}
              type="button"
              className="hall-key"
              aria-label={spokenLegend(keyName)}
              aria-pressed={isCurrent(key)}
              aria-disabled={isDisabled}
              style={
                {
                  left: x,
                  top: y,
                  width: w,
                  height: h,
                  '--frame': frameOf(key),
                  background: fill && `${fill}66`,
                } as CSSProperties
              }
              onClick={() => !isDisabled && clickHandle(entry)}
            />
          )
        })}
      </>
    )
  },
)
