import { isIn } from '../../../../catalogue/supportDev.ts'
import type { UserPicItem } from '../../../../contract/profile.ts'
import { isSamePicture } from '../../../sdk/DBService/sameConfig.ts'
import { LIT } from '../../../sdk/DriverIO/DeviceAPI/codec/keyPicture.ts'
import { isSameKey, painted } from '../../../store/pictures/keyColours.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { inTurn } from '../../../utils/inTurn.ts'
import { effectOf, type LightMenu } from './effects.ts'

/** These lines take the colour of one key alone. */
const takesSingleKeys = (id: number): boolean => isIn('supportQV500Dev', id) || isIn('supportZU3016VDev', id)

/** Whether the keyboard shows another picture than the profile has: that of another slot. */
export function showsOtherPicture(): boolean {
  const { currentConfig, currentLightPic } = storeRegistry.deviceStore
  return !!currentLightPic && !isSamePicture(currentLightPic, currentConfig.lightPic ?? [])
}

type Key = Omit<UserPicItem, 'rgb'>

/**
 * Gives one key a new colour, worked out from the one that the change before left. A key without a light changes
 * nothing, nor does one whose turn comes when another device is selected.
 */
function changeKey(key: Key, menu: LightMenu, colour: (present: number) => number): Promise<void> {
  const { deviceStore } = storeRegistry
  const { currentDev } = deviceStore
  return inTurn(`picture of ${currentDev?.deviceType.id}`, async () => {
    if (!(await deviceStore.untilSure())) return
    // The keyboard may not have answered for it yet; the user is told if it still doesn't.
    if (deviceStore.currentDev === currentDev && !deviceStore.currentLightPic) await deviceStore.getLightPic()
    const { currentConfig, currentLightPic, setLightPic, setLightPicSimple } = deviceStore
    const present = currentLightPic?.find((item) => isSameKey(item, key))
    if (!currentDev || deviceStore.currentDev !== currentDev || !currentLightPic || !present) return
    const item = { ...present, rgb: colour(present.rgb) }
    const { light } = currentConfig
    const slot = effectOf(menu, light)?.options?.indexOf(light?.option ?? '') ?? 0
    const isAlone = takesSingleKeys(currentDev.deviceType.id) && !showsOtherPicture()
    await (isAlone ? setLightPicSimple(item, Math.max(0, slot)) : setLightPic(painted(currentLightPic, [item])))
  })
}

export const writeKey = ({ rgb, ...key }: UserPicItem, menu: LightMenu) => changeKey(key, menu, () => rgb)

/** Lights a key of a single-colour board, or darkens it. */
export const toggleKey = (key: Key, menu: LightMenu) => changeKey(key, menu, (present) => (present === 0 ? LIT : 0))
