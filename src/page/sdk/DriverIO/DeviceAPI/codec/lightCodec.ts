import type { LightSetting } from '../../../../../contract/profile.ts'
import { numToRgb, rgbToNum } from '../../../../utils/rgbNum.ts'
import { fullReport } from '../../usb/report.ts'

/** What the option bytes of a device mean by their colour codes, and how it counts speed. */
export interface LightCodes {
  /** The device cycles through the colours. */
  DAZZLE: number
  /** The colour that the report carries. */
  NORMAL: number
  /** Preset colours by colour code; they are read, never written. */
  COMMONCOLOR: readonly number[]
  /** The speed travels as this minus the speed. */
  MAXSPEED: number
  /** The colour code of what is written, where cycling makes no difference to it: of the effects, and of those to music. */
  COLOUR?: number
  MUSIC?: number
}

/** One effect of a device line, in both directions. */
export interface Effect {
  mode: number
  /** The report that sets it, where that isn't the one of the other effects. */
  command?: number
  speed?: boolean
  /**
   * The brightness: as set, as set but read as 0, always the same, or one that is sent and another that is read (the
   * reported one when absent). Without it the effect has none.
   */
  brightness?: 'set' | 'unread' | number | { sent: number; read?: number }
  /** The option byte: the effect's variant and its colour code. */
  write(setting: LightSetting, codes: LightCodes): number
  option?(optionByte: number): string
  /** `sent` is the colour that the report carries. */
  colour?(optionByte: number, sent: number, codes: LightCodes): Pick<LightSetting, 'rgb' | 'dazzle'>
}

export interface LightTable {
  /** By the names of the effects; "LightOff" stands for every name that the table lacks. */
  effects: Readonly<Record<string, Effect> & { LightOff: Effect }>
  /** Effects that a device reports but does not take. */
  reported?: Readonly<Record<string, Effect>>
  /** The line's reports have no colour bytes. */
  colourless?: true
  /** The speed travels as it is. */
  plainSpeed?: true
}

const WHITE = 0xffffff
const SENT_WHITE = 0xfafffa
/** The firmware wants this colour with a per-key picture. */
const PICTURE_COLOUR = 0x00c8c8

/** The colour that a report carries, as it was set. */
export const shownColour = (sent: number): number => (sent === SENT_WHITE ? WHITE : sent)

function sentColour({ type, rgb = 0 }: LightSetting): number {
  if (type === 'LightUserPicture') return PICTURE_COLOUR
  return rgb === WHITE ? SENT_WHITE : rgb
}

const sentBrightness = (brightness: Effect['brightness'], value = 0): number => {
  if (typeof brightness === 'object') return brightness.sent
  return typeof brightness === 'string' ? value : (brightness ?? 0)
}

const readBrightness = (brightness: Effect['brightness'], value: number): number | undefined => {
  if (typeof brightness === 'object') return brightness.read ?? value
  if (typeof brightness === 'string') return brightness === 'set' ? value : 0
  return brightness
}

/** From the speed that is shown to the one that travels, and back. */
const convertSpeed = ({ plainSpeed }: LightTable, { MAXSPEED }: LightCodes, speed: number): number =>
  plainSpeed ? speed : MAXSPEED - speed

export function encodeLight(table: LightTable, codes: LightCodes, command: number, setting: LightSetting): Uint8Array {
  const { effects, colourless } = table
  const effect = (Object.hasOwn(effects, setting.type) && effects[setting.type]) || effects.LightOff
  const { mode, brightness } = effect
  const speed = effect.speed ? setting.speed : 0
  const { r, g, b } = numToRgb(colourless ? 0 : sentColour(setting))
  return fullReport([
    effect.command ?? command,
    mode,
    speed === undefined ? 0 : convertSpeed(table, codes, speed),
    sentBrightness(brightness, setting.value),
    effect.write(setting, codes),
    r,
    g,
    b,
  ])
}

/** Nothing for a mode that the table lacks. */
export function decodeLight(table: LightTable, codes: LightCodes, reply: Uint8Array): LightSetting | undefined {
  const [, mode, speed = 0, value = 0, optionByte = 0, r = 0, g = 0, b = 0] = reply
  const found = Object.entries({ ...table.effects, ...table.reported }).find(([, effect]) => effect.mode === mode)
  if (!found) return undefined
  const [type, { brightness, speed: hasSpeed, option, colour }] = found
  return {
    type,
    ...(brightness !== undefined && { value: readBrightness(brightness, value) }),
    ...(hasSpeed && { speed: convertSpeed(table, codes, speed) }),
    ...(option && { option: option(optionByte) }),
    ...colour?.(optionByte, rgbToNum(r, g, b), codes),
  }
}

export const lowNibble = (byte: number): number => byte & 0xf
export const highNibble = (byte: number): number => byte >> 4
export const wholeByte = (byte: number): number => byte

/** The preset that the option byte names at the given place, else the colour of the report. */
export const presetColour =
  (place: (optionByte: number) => number, shown = shownColour) =>
  (optionByte: number, sent: number, { DAZZLE, NORMAL, COMMONCOLOR }: LightCodes): { rgb: number } => {
    const code = place(optionByte)
    const preset = code === DAZZLE || code === NORMAL ? undefined : COMMONCOLOR[code]
    return { rgb: preset ?? shown(sent) }
  }

/** The same, with the flag for colour cycling. */
export const cyclingColour =
  (place: (optionByte: number) => number, shown = shownColour) =>
  (optionByte: number, sent: number, codes: LightCodes): { rgb: number; dazzle: boolean } => ({
    ...presetColour(place, shown)(optionByte, sent, codes),
    dazzle: place(optionByte) === codes.DAZZLE,
  })

/** The same effects, each with the same change. */
export const changeEffects = <Effects extends Readonly<Record<string, Effect>>>(
  effects: Effects,
  change: (effect: Effect) => Effect,
): Effects => Object.fromEntries(Object.entries(effects).map(([type, effect]) => [type, change(effect)])) as Effects
