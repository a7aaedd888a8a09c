import { isIn } from '../../../../catalogue/supportDev.ts'
import type { Layout, LightTypeItem } from '../../../../contract/device.ts'
import type { LightSetting } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'

export type LightMenu = Layout['light']

/** One of a device's lights: what it shows, what it can show, and how it is changed, by a whole setting each time. */
export interface LightProps {
  light: LightSetting | undefined
  menu: LightMenu
  setLight: (light: LightSetting) => void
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

/** The names of a menu's effects, in its order. */
export function effectNames(
  { types }: LightMenu,
  labels: Readonly<Record<string, string | undefined>>,
  deviceId: number,
): string[] {
  const names = types.map(({ type }) => labels[type] ?? type)
  const classic = res.text.音乐律动2()
  const music = names.indexOf(res.text.音乐律动())
  // The music effect of these boards is the classic one, unless they have both.
  return music >= 0 && isIn('supportSONIXDev', deviceId) && !names.includes(classic)
    ? names.with(music, classic)
    : names
}
