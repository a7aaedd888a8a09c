import type { Layout, LightTypeItem } from '../../../../contract/device.ts'
import type { LightSetting } from '../../../../contract/profile.ts'

export type LightMenu = Layout['light']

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
