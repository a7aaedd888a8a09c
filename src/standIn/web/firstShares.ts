import { deviceTypeOf } from '../../catalogue/supportDev.ts'
import { type ConfigValue, type MacroEvent, MouseKey } from '../../contract/profile.ts'

const DAY = 24 * 60 * 60 * 1000

/** Ids of models among the first devices. */
const [fullSize, magnetic, mouse] = [1400, 2057, 923]
const [capsLock, escapeKey, leftCtrl, leftWin, f10, f11, f12] = [0x39, 0x29, 0xe0, 0xe3, 0x43, 0x44, 0x45]

const share = <Content>(id: number, model: number, sharer: string, describe: string, content: Content) => ({
  id,
  describe,
  downloadTimes: (id * 37) % 100,
  createAt: new Date(Date.now() - (10 - id) * 3 * DAY).toJSON(),
  item: {
    ...content,
    deviceType: deviceTypeOf(model),
    user: { id: 0, name: sharer, gender: '', email: '', company: '' },
    isShared: true,
    hasUpload: true,
    needDelete: false,
  },
})

const profile = (name: string, value: ConfigValue[]) => ({
  name,
  category: '',
  reportRate: 1000,
  value,
  light: { type: 'LightAlwaysOn', value: 4, rgb: 0x3080ff },
})

const becomes = (original: number, key: number): ConfigValue => ({
  type: 'combo',
  original,
  skey: 'none',
  key,
  key2: 0,
})

const tap = (type: 'keyboard' | 'mouse_button', value: number): MacroEvent[] =>
  (['down', 'up'] as const).flatMap((action) => [
    { type, action, value },
    { type: 'delay', value: 30 },
  ])

const macro = (name: string, events: MacroEvent[]) => ({
  name,
  category: '/',
  value: { type: 'ConfigMacro', original: 0, macro: events, macroType: 'repeat_times', repeatCount: 1 } as const,
})

/** The profiles and macros that are shared at the very first start, oldest first. */
export function firstShares() {
  const media = profile('Media keys', [
    { type: 'ConfigFunction', original: f10, key: '静音' },
    { type: 'ConfigFunction', original: f11, key: '音量减' },
    { type: 'ConfigFunction', original: f12, key: '音量大' },
  ])
  const gaming = profile('Gaming', [{ type: 'forbidden', original: leftWin }, becomes(capsLock, leftCtrl)])
  const writing = profile('Writing', [becomes(capsLock, escapeKey)])
  const leftHanded = profile('Left-handed', [
    { type: 'ConfigChangeToMouseBtn', original: MouseKey.Left, key: MouseKey.Right },
    { type: 'ConfigChangeToMouseBtn', original: MouseKey.Right, key: MouseKey.Left },
  ])
  const hello = [0x0b, 0x08, 0x0f, 0x0f, 0x12].flatMap((key) => tap('keyboard', key))
  const click = tap('mouse_button', MouseKey.Left)
  return {
    config: [
      share(1, fullSize, 'Marta', 'Mute and volume on F10 to F12', media),
      share(2, magnetic, 'Jonas', 'No Windows key; Caps Lock is Ctrl', gaming),
      share(3, fullSize, 'Ines', 'Caps Lock is Esc', writing),
      share(4, mouse, 'Jonas', 'The main buttons change places', leftHanded),
    ],
    macro: [
      share(5, fullSize, 'Ines', 'Types "hello"', macro('Hello', hello)),
      share(6, magnetic, 'Marta', 'Two clicks from one key', macro('Double click', [...click, ...click])),
    ],
  }
}
