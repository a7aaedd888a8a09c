import type { Layout, LightTypeItem } from '../../contract/device.ts'

type Form = Pick<LightTypeItem, 'options' | 'rgb' | 'dazzle'> & { value?: true; speed?: true }

const colour = { rgb: true, dazzle: true }
const still: Form = { value: true, ...colour }
const moving: Form = { value: true, speed: true, ...colour }
const music: Form = { ...still, options: ['upright', 'separate', 'intersect'] }

/** Every effect in the form that most menus give it; the first option is the default. */
const EFFECTS = {
  LightOff: {},
  LightAlwaysOn: still,
  LightBreath: moving,
  LightNeon: { value: true, speed: true },
  LightWave: { ...moving, options: ['right', 'left', 'down', 'up'] },
  LightRipple: moving,
  LightRaindrop: moving,
  LightSnake: { ...moving, options: ['z', 'return'] },
  LightPressAction: moving,
  LightConverage: moving,
  LightSineWave: moving,
  LightKaleidoscope: { ...moving, options: ['out', 'in'] },
  LightLineWave: { ...moving, options: ['right', 'left'] },
  LightLaser: moving,
  LightCircleWave: { ...moving, options: ['anti-clockwise', 'clockwise'] },
  LightDazzing: moving,
  LightRainDown: moving,
  LightMeteor: moving,
  LightPressActionOff: moving,
  LightTrain: moving,
  LightFireWorks: moving,
  LightSingleRipple: moving,
  LightRoundRipple: moving,
  LightRingWaterFall: moving,
  LightStarry: moving,
  LightObliqueWave: moving,
  LightGreedySnake: moving,
  LightWaterFall: moving,
  LightUserPicture: { value: true },
  LightUserColor: {},
  LightMusicFollow: music,
  LightMusicFollow2: music,
  LightMusicFollow3: music,
  LightScreenColor: {},
  LedClock: {},
  LedCpu: {},
  WRITEWORD: {},
  USER: {},
} satisfies Record<string, Form>

const SLOTS = ['1', '2', '3', '4', '5']

export type Effect = keyof typeof EFFECTS

/** With these most menus begin. */
export const FIRST_EFFECTS = [
  'LightAlwaysOn',
  'LightBreath',
  'LightNeon',
  'LightWave',
  'LightRipple',
  'LightRaindrop',
  'LightSnake',
  'LightPressAction',
  'LightConverage',
  'LightSineWave',
  'LightKaleidoscope',
  'LightLineWave',
  'LightLaser',
  'LightCircleWave',
  'LightDazzing',
] as const satisfies Effect[]

/** The top of the brightness and speed ranges; both begin at 0. */
interface Scale {
  value: number
  speed: number
}

/** Fields that differ from the effect's usual form; `undefined` takes a field away. */
type Fields = { [K in keyof LightTypeItem]?: LightTypeItem[K] | undefined }

export interface Changes {
  isRgb?: boolean
  /** `undefined` leaves the labels of the effects as they are. */
  isFormal?: boolean | undefined
  without?: readonly Effect[]
  /** Effects in front of the list, behind the named effect, and at the end. One that is also left out moves there. */
  first?: readonly Effect[]
  after?: Partial<Record<Effect, readonly Effect[]>>
  last?: readonly Effect[]
  /** The whole list in a new order, in place of the three above. */
  order?: readonly Effect[]
  /** A new top speed for all effects that have a speed. */
  speed?: number
  /** How many picture slots the picture effect offers. */
  pictures?: number
  fields?: Partial<Record<Effect, Fields>>
}

const defined = <T extends object>(fields: T): T =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as T

function item(type: Effect, scale: Scale): LightTypeItem {
  const { value, speed, ...rest }: Form = EFFECTS[type]
  return {
    type,
    ...(value && { minValue: 0, maxValue: scale.value }),
    ...(speed && { minSpeed: 0, maxSpeed: scale.speed }),
    ...rest,
  }
}

/** A family menu: its effects in the order of the page. */
export const menu = (scale: Scale, types: readonly Effect[], changes: Changes = {}): Layout =>
  variant(
    { light: { isRgb: true, types: types.map((type) => item(type, scale)) }, reportRate: [125, 250, 500, 1000] },
    changes,
  )

/** The effects of a changed menu in their order. */
function arranged(types: readonly Effect[], { order, first = [], after = {}, last = [], without = [] }: Changes) {
  const kept = types.filter((type) => !without.includes(type))
  return order ?? [...first, ...kept.flatMap((type) => [type, ...(after[type] ?? [])]), ...last]
}

function changed(effect: LightTypeItem, { speed, pictures, fields }: Changes): LightTypeItem {
  const type = effect.type as Effect
  return defined({
    ...effect,
    ...(speed && effect.maxSpeed && { maxSpeed: speed }),
    ...(pictures && type === 'LightUserPicture' && { options: SLOTS.slice(0, pictures) }),
    ...fields?.[type],
  }) as LightTypeItem
}

/** A menu that differs from another one in a few things. Effects that it adds have brightness and speed 0 to 4. */
export function variant(from: Layout, changes: Changes): Layout {
  const { isRgb = from.light.isRgb } = changes
  const { isFormal } = 'isFormal' in changes ? changes : from.light
  const own = new Map(from.light.types.map((effect) => [effect.type, effect]))
  const types = arranged([...own.keys()] as Effect[], changes).map((type) =>
    changed(own.get(type) ?? item(type, { value: 4, speed: 4 }), changes),
  )
  return { ...from, light: defined({ isFormal, isRgb, types }) }
}

/** One change for several effects. */
export const each = (types: readonly Effect[], fields: Fields): Partial<Record<Effect, Fields>> =>
  Object.fromEntries(types.map((type) => [type, fields]))

/** What only the Windows device service can stream. */
const needsWindows = ({ type }: LightTypeItem): boolean =>
  type.includes('LightMusicFollow') || type.includes('LightScreenColor')

const withoutStreams = new WeakMap<Layout, Layout>()

/** The menu as systems other than Windows offer it: one for each menu, as hundreds of models share them. */
export function withoutStreaming(from?: Layout): Layout | undefined {
  if (!from) return undefined
  const kept = withoutStreams.get(from) ?? {
    ...from,
    light: { ...from.light, types: from.light.types.filter((effect) => !needsWindows(effect)) },
  }
  withoutStreams.set(from, kept)
  return kept
}
