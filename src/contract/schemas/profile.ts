import * as z from 'zod'
import {
  type ConfigRecord,
  type ConfigValue,
  type LightSetting,
  MAX_MACRO_DELAY,
  type MacroEvent,
  type MacroRecord,
  type MagnetismMode,
  MouseKey,
} from '../profile.ts'
import { byte, prose, word } from './parts.ts'

/** A schema drops what it doesn't name: a field that is added to a record doesn't compile until it is named here. */
type Fields<Of> = { [Name in keyof Of]-?: z.ZodType<Of[Name]> }
type Content<Of> = Omit<
  Of,
  'localId' | 'serverId' | 'user' | 'deviceType' | 'isShared' | 'hasUpload' | 'needDelete' | 'createAt' | 'updatedAt'
>

/** Twice the positions of the largest key matrix. */
const MOST_KEYS = 512
const MOST_EVENTS = 2048

const name = z.string().max(200)
const colour = z.int().min(0).max(0xffffff)
/** Some lines count a level downwards, so a byte that a device gives may be read as negative. */
const level = z.number().min(-0xff).max(0xff).optional()
const fourBytes = z.array(byte).length(4)
const mouseKey = z.enum(MouseKey)
/** A usage, a mouse button, or the four bytes of a matrix entry. */
const keyValue = z.int().min(MouseKey.Left).max(0xffffffff)
const index = byte.optional()
const keyAddress = { original: keyValue, index }

const action = z.enum(['down', 'up'])
/** In a macro the higher codes are those of the mouse. */
const usage = z.int().min(0).max(0xef)
const way = z.int().min(-128).max(127)
const macroEvent = z.discriminatedUnion('type', [
  z.object({ type: z.literal('keyboard'), action, value: usage }),
  z.object({ type: z.literal('mouse_button'), action, value: mouseKey.or(z.literal(0)) }),
  z.object({ type: z.literal('mouse_move'), dx: way, dy: way }),
  // A device counts whole milliseconds; a fraction would spoil the events behind it.
  z.object({ type: z.literal('delay'), value: z.number().min(0).max(MAX_MACRO_DELAY).transform(Math.round) }),
]) satisfies z.ZodType<MacroEvent>

const macroAssignment = z.object({
  type: z.literal('ConfigMacro'),
  ...keyAddress,
  macro: z.array(macroEvent).max(MOST_EVENTS),
  macroType: z.enum(['repeat_times', 'on_off', 'touch_repeat']).default('touch_repeat'),
  repeatCount: word.default(1),
  macroIndex: byte.optional(),
} satisfies Fields<MacroRecord['value']>)

const assignment = z.discriminatedUnion('type', [
  z.object({ type: z.literal('forbidden'), ...keyAddress }),
  z.object({
    type: z.literal('combo'),
    ...keyAddress,
    skey: z.enum(['none', 'ctrl', 'shift', 'alt', 'win']).optional(),
    key: keyValue,
    key2: keyValue.optional(),
  }),
  z.object({ type: z.literal('ConfigChangeToMouseBtn'), ...keyAddress, key: mouseKey.optional() }),
  z.object({ type: z.literal('ConfigFunction'), ...keyAddress, key: name, value: fourBytes.optional() }),
  z.object({ type: z.literal('ConfigUnknown'), ...keyAddress, value: fourBytes }),
  macroAssignment,
]) satisfies z.ZodType<ConfigValue>

/** Earlier versions took the erased memory of a keyboard for assignments. */
const isErased = (item: ConfigValue) => item.type === 'ConfigUnknown' && item.value.every((byte) => byte === 0xff)

const light = z.object({
  type: name,
  value: level,
  speed: level,
  option: name.optional(),
  rgb: colour.optional(),
  dazzle: z.boolean().optional(),
} satisfies Fields<LightSetting>)

const distance = z.number().min(0).max(0xff).optional()
const ofSlots = z.array(byte).max(4).optional()
const magnetismMode = z.object({
  mode: name,
  option: z.enum(['normal', 'dks', 'mt', 'tgl_hold', 'tgl_dots', 'gamepadKey']).optional(),
  fire: z.boolean().optional(),
  all: z.boolean().optional(),
  // Both are -1 in the setting of all keys.
  original: keyValue.optional(),
  index: z.int().min(-1).max(0xff).optional(),
  travel: distance,
  liftTravel: distance,
  firePressTravel: distance,
  fireLiftTravel: distance,
  dynamicTravel: distance,
  triggerModes: ofSlots,
  mt_time: word.optional(),
  depth: ofSlots,
  analog: ofSlots,
  deadZoneTravel: distance,
} satisfies Fields<MagnetismMode>)

/** A profile without its owner, its model and its marks. */
export const configContent = z.object({
  name: prose,
  category: prose.default(''),
  dpi: z.array(word).max(8).optional(),
  reportRate: word.default(1000),
  value: z
    .array(assignment)
    .max(MOST_KEYS)
    .transform((list) => list.filter((item) => !isErased(item))),
  light: light.default({ type: 'LightOff' }),
  logoLight: light.optional(),
  lightPic: z
    .array(z.object({ hid: keyValue, rgb: colour, index }))
    .max(MOST_KEYS)
    .optional(),
  magnetismModes: z.array(magnetismMode).max(MOST_KEYS).optional(),
} satisfies Fields<Content<ConfigRecord>>)

/** The same of a macro. */
export const macroContent = z.object({
  name: prose,
  category: prose.optional(),
  value: macroAssignment,
} satisfies Fields<Content<MacroRecord>>)
