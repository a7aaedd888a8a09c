import { CheckSumType } from '../../contract/driver.ts'
import { updateInPlace } from './bootLoader.ts'
import {
  type Commands,
  type Content,
  empty,
  type Firmware,
  guarded,
  keyMatrix,
  paged,
  setting,
  streamed,
  taken,
  value,
  writing,
} from './command.ts'
import { mainLight, shownSlot, sonixPictureMode } from './pictureSlots.ts'
import { blocks, lights, qv200, reset, settings } from './qv200.ts'

const { BIT7, BIT8 } = CheckSumType

const only = (commands: Commands, ...ids: number[]): Commands =>
  Object.fromEntries(Object.entries(commands).filter(([id]) => ids.includes(Number(id))))

const fnMatrix = guarded(7, paged('fn', 0x10, { pages: 9, replies: 8, initial: keyMatrix }))
const macros = streamed('macro', 0x08, empty(256))

/** The first numbering. Battery and side light share their ids with the options and the macros. */
const firstNumbering = (picture: Content): Firmware => ({
  commands: {
    ...updateInPlace,
    ...fnMatrix,
    ...macros,
    ...value(0x80, (device) => device.version('keyboard')),
    ...setting('reportRate', 0x01, { at: 2, initial: [1], perProfile: true }),
    ...setting('profile', 0x02, { at: 1, initial: [0] }),
    ...setting('options', 0x03, { at: 2, initial: [0, 0, 0], perProfile: true }),
    ...mainLight(0x04, [1, 5, 4, 7, 0xfa, 0xff, 0xfa], sonixPictureMode),
    ...setting('mode', 0x05, { at: 2, initial: [0], perProfile: true }),
    ...setting('deBounce', 0x11, { at: 2, initial: [5] }),
    ...streamed('matrix', 0x06, keyMatrix),
    ...streamed('picture', 0x09, picture, shownSlot),
    ...writing(0x0a, (device) => device.reset()),
    // Music and screen colours, calibration.
    ...taken(0x0e, 0x0f, 0x1c, 0x1e),
  },
  checked: { [BIT7]: { ...only(settings, 0x83), ...only(lights, 0x88) }, [BIT8]: only(lights, 0x08) },
})

/** One bit a key, set for a key that is not part of the picture. */
export const orvane = firstNumbering(() => new Uint8Array(64).fill(0xff))
/** Three bytes a key. */
export const marl = firstNumbering(empty(384))

/** The second numbering in its first form, which guards nothing but the Fn layers. */
export const common: Firmware = {
  commands: { ...updateInPlace, ...settings, ...blocks, ...lights, ...reset, ...fnMatrix, ...taken(0x0d, 0x0e, 0x0f) },
}

/** As the later lines, but it does not guard its light, and it takes macros as the first numbering does. */
export const quorCommon: Firmware = {
  commands: { ...qv200.commands, ...only(lights, 0x07), ...only(macros, 0x08) },
  checked: { [BIT8]: only(lights, 0x08) },
}
