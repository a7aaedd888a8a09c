import { enterBootLoader } from './bootLoader.ts'
import { uint16 } from './bytes.ts'
import {
  type Commands,
  empty,
  type Firmware,
  guarded,
  keyMatrix,
  paged,
  Refused,
  setting,
  taken,
  value,
  writing,
} from './command.ts'
import { mainLight, shownSlot } from './pictureSlots.ts'

const PICTURE_MODE = 13

export const lights: Commands = {
  // White at full brightness.
  ...mainLight(0x07, [1, 4, 4, 7, 0xfa, 0xff, 0xfa], () => PICTURE_MODE),
  ...setting('sideLight', 0x08, { at: 1, initial: [0, 4, 0, 7, 0, 0, 0] }),
}

export const settings: Commands = {
  ...value(0x80, (device) => device.version('keyboard')),
  ...value(0x83, ({ state }) => [state.battery, state.charging]),
  ...setting('reportRate', 0x04, { at: 2, initial: [1], perProfile: true }),
  ...setting('profile', 0x05, { at: 1, initial: [0] }),
  ...setting('options', 0x06, { at: 2, initial: [0, 0, 0], perProfile: true }),
  ...setting('deBounce', 0x11, { at: 2, initial: [5] }),
  // Seconds, 16 bits each: light off on Bluetooth and on 2.4 GHz after 120, deep sleep on both after 1680.
  ...setting('sleep', 0x12, { from: 8, at: 1, initial: [120, 0, 120, 0, 0x90, 6, 0x90, 6] }),
}

export const blocks: Commands = {
  ...paged('matrix', 0x09, { pages: 9, replies: 8, initial: keyMatrix }),
  ...paged('fn', 0x10, { pages: 9, replies: 8, initial: keyMatrix }),
  ...paged('macro', 0x0b, { pages: 5, replies: 4, initial: empty(256) }),
  ...paged('picture', 0x0c, { pages: 7, replies: 6, initial: empty(384), which: shownSlot }),
}

export const reset = writing(0x02, (device) => device.reset())

/** Pages of 56 bytes; the header names frame and page. */
const frames = (kind: 'screen' | 'keys', id: number, frame: number, page: (report: Uint8Array) => number): Commands =>
  writing(id, (device, report) => device.paint(`${kind}/${report[frame]}`, page(report) * 56, report.subarray(8)))

const screens: Commands = {
  ...frames('screen', 0x24, 3, (report) => report[2] ?? 0),
  ...frames('screen', 0x25, 1, (report) => uint16(report, 4)),
  ...frames('screen', 0x29, 1, (report) => uint16(report, 4)),
  ...frames('keys', 0x19, 2, (report) => report[1] ?? 0),
  ...value(0xa5, (device) => [device.screenIsReady() ? 1 : 0]),
  ...value(0xa9, (device) => [device.screenIsReady() ? 1 : 0]),
  // System information, language, clock and weather of the screen, and the start of an animation of the keys.
  ...taken(0x22, 0x27, 0x28, 0x2a, 0x18),
}

/** On a 2.4 GHz link the length of the next packed frame is announced; without it the frame is lost. */
export const musicFrames: Commands = {
  ...writing(0xfe, (device, report) => {
    device.announcedLength = report[1]
  }),
  ...writing(0x0d, (device) => {
    if (device.state.by === 'receiver' && !device.announcedLength) throw new Refused('The length was not announced.')
    device.announcedLength = undefined
  }),
}

export const qv200: Firmware = {
  commands: {
    ...enterBootLoader,
    ...guarded(7, settings, blocks, reset, screens),
    ...guarded(
      7,
      value(0xae, (device) => device.version('switches')),
    ),
    // Music and screen colours, calibration.
    ...guarded(7, taken(0x0d, 0x0e, 0x1c, 0x1e)),
    ...guarded(8, lights),
  },
  raw: musicFrames,
}
