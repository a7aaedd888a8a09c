import { isIn } from '../../../../catalogue/supportDev.ts'
import type { DeviceTypeRecord, Layout, LightTypeItem } from '../../../../contract/device.ts'
import type { LightSetting } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { effectLabels } from '../../../store/deviceStore/lightEffects.ts'

export type LightMenu = Layout['light']

/** One of a device's lights: what it shows, what it can show, and how it is changed, by a whole setting each time. */
export interface LightProps {
  light: LightSetting | undefined
  menu: LightMenu
  setLight: (light: LightSetting) => Promise<unknown>
}

/** What is offered for a light that has no menu: nothing but its name. */
export const noMenu: LightMenu = { isRgb: false, types: [{ type: 'LightAlwaysOn' }] }

export const effectOf = ({ types }: LightMenu, light: LightSetting | undefined): LightTypeItem | undefined =>
  types.find(({ type }) => type === light?.type)

const GREY = 0xbcbcbc

/** An effect as it starts when it was never used: half speed, full brightness. */
export function firstSetting({ type, minSpeed, maxSpeed, minValue, maxValue, ...item }: LightTypeItem): LightSetting {
  return {
    type,
    ...(minSpeed !== undefined && maxSpeed !== undefined && { speed: (maxSpeed - minSpeed) / 2 }),
    ...(minValue !== undefined && maxValue !== undefined && { value: maxValue }),
    ...(item.rgb !== undefined && { rgb: GREY }),
    ...(item.dazzle !== undefined && { dazzle: true }),
    ...(item.options && { option: item.options[0] }),
  }
}

/** What an effect is called on a model, also one that its menu lacks. */
export function effectName(type: string, { types }: LightMenu, model: DeviceTypeRecord, platform: string): string {
  const menus = [model.layout, model.logoLayout, model.otherSetting?.screenLight]
  const labels = effectLabels(
    menus.some((layout) => layout?.light.isFormal),
    platform === 'darwin',
  )
  // The music effect of these boards is the classic one, unless they have both.
  const isClassic =
    (type === 'LightMusicFollow' || type === 'LightMusicFollow3') &&
    isIn('supportSONIXDev', model.id) &&
    !types.some((item) => item.type === 'LightMusicFollow2')
  return isClassic ? res.text.音乐律动2() : (labels[type] ?? type)
}
