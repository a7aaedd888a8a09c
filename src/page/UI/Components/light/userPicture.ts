import { isIn } from '../../../../catalogue/supportDev.ts'
import type { UserPicItem } from '../../../../contract/profile.ts'
import { isSameKey, painted } from '../../../store/pictures/keyColours.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { effectOf, type LightMenu } from './effects.ts'

/** What a key of a single-colour board shows when it is lit. */
const LIT = 0xc8c8c8

/** These lines take the colour of one key alone. */
const takesSingleKeys = (id: number): boolean => isIn('supportQV500Dev', id) || isIn('supportZU3016VDev', id)

/** Writes one key's colour. A key without a light changes nothing. */
export async function writeKey(item: UserPicItem, menu: LightMenu): Promise<void> {
  const { currentConfig, currentDev, currentLightPic = [], setLightPic, setLightPicSimple } = storeRegistry.deviceStore
  if (!currentDev || !currentLightPic.some((key) => isSameKey(key, item))) return
  const { light } = currentConfig
  const slot = effectOf(menu, light)?.options?.indexOf(light?.option ?? '') ?? 0
  if (takesSingleKeys(currentDev.deviceType.id)) await setLightPicSimple(item, Math.max(0, slot))
  else await setLightPic(painted(currentLightPic, [item]))
}

/** Lights a key of a single-colour board, or darkens it. */
export async function toggleKey({ hid, index }: Omit<UserPicItem, 'rgb'>, menu: LightMenu): Promise<void> {
  const { currentLightPic = [] } = storeRegistry.deviceStore
  const key = currentLightPic.find((item) => isSameKey(item, { hid, index }))
  if (key) await writeKey({ ...key, rgb: key.rgb === 0 ? LIT : 0 }, menu)
}
