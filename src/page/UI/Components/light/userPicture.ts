import { isIn } from '../../../../catalogue/supportDev.ts'
import type { UserPicItem } from '../../../../contract/profile.ts'
import { LIT } from '../../../sdk/DriverIO/DeviceAPI/codec/keyPicture.ts'
import { isSameKey, painted } from '../../../store/pictures/keyColours.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { effectOf, type LightMenu } from './effects.ts'

/** These lines take the colour of one key alone. */
const takesSingleKeys = (id: number): boolean => isIn('supportQV500Dev', id) || isIn('supportZU3016VDev', id)

/** Each change starts from the picture that the one before left. */
let changes: Promise<void> = Promise.resolve()

/** Gives one key a new colour, worked out from its present one. A key without a light changes nothing. */
function changeKey(key: Omit<UserPicItem, 'rgb'>, menu: LightMenu, colour: (present: number) => number): void {
  changes = changes.then(async () => {
    const { currentConfig, currentDev, currentLightPic, setLightPic, setLightPicSimple } = storeRegistry.deviceStore
    const present = currentLightPic?.find((item) => isSameKey(item, key))
    if (!currentDev || !currentLightPic || !present) return
    const item = { ...present, rgb: colour(present.rgb) }
    const { light } = currentConfig
    const slot = effectOf(menu, light)?.options?.indexOf(light?.option ?? '') ?? 0
    if (takesSingleKeys(currentDev.deviceType.id)) await setLightPicSimple(item, Math.max(0, slot))
    else await setLightPic(painted(currentLightPic, [item]))
  })
}

export const writeKey = ({ rgb, ...key }: UserPicItem, menu: LightMenu): void => changeKey(key, menu, () => rgb)

/** Lights a key of a single-colour board, or darkens it. */
export const toggleKey = (key: Omit<UserPicItem, 'rgb'>, menu: LightMenu): void =>
  changeKey(key, menu, (present) => (present === 0 ? LIT : 0))
