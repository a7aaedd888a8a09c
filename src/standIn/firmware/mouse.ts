import { uint16 } from './bytes.ts'
import {
  type Command,
  type Commands,
  empty,
  type Firmware,
  guarded,
  keyMatrix,
  paged,
  setting,
  taken,
  value,
} from './command.ts'
import { musicFrames, reset } from './qv200.ts'
import { entry } from './qv500.ts'

const stages = [400, 800, 1600, 2400, 3200, 4800, 6400, 12000]
const stageColours = [0xff0000, 0x00ff00, 0x0000ff, 0xffff00, 0x00ffff, 0xff00ff, 0xffffff, 0xff8000]

/**
 * A button layer comes as pages, which announce 504 bytes, or as the entry of one button, whose position stands in the
 * same place. One report reads it.
 */
function buttons(name: string, id: number): Commands {
  const pages = paged(name, id, { pages: 9, replies: 1, initial: keyMatrix })
  const single = entry(name, id, 4, keyMatrix)
  const run: Command['run'] = (device, report) => (uint16(report, 2) === 504 ? pages : single)[id]?.run(device, report)
  return { ...pages, [id]: { run } }
}

export const mouse: Firmware = {
  commands: {
    ...guarded(
      7,
      reset,
      buttons('matrix', 0x09),
      buttons('fn', 0x10),
      paged('macro', 0x0b, { pages: 5, replies: 4, initial: empty(256) }),
      value(0x80, (device) => device.version('keyboard')),
      setting('reportRate', 0x04, { at: 2, initial: [1], perProfile: true }),
      setting('profile', 0x05, { at: 1, initial: [0] }),
      // Each stage stands there twice, for both axes.
      setting('dpi', 0x0a, {
        at: 8,
        initial: stages.flatMap((dpi) => [dpi & 0xff, dpi >> 8, dpi & 0xff, dpi >> 8]),
        perProfile: true,
      }),
      setting('deBounce', 0x11, { at: 2, initial: [5] }),
      // Sensitivity of both axes, three timings, lift cut-off and angle snapping, then a byte for each stage.
      setting('sensor', 0x13, { from: 8, at: 1, initial: [50, 50, 10, 10, 10, 1, 0, 0, 1, 2, 3, 4, 5, 6, 7] }),
      setting('dpiColours', 0x14, {
        from: 8,
        at: 1,
        initial: stageColours.flatMap((colour) => [colour >> 16, (colour >> 8) & 0xff, colour & 0xff]),
      }),
      taken(0x0d),
    ),
    ...guarded(8, setting('light', 0x07, { at: 1, initial: [1, 4, 4, 7, 0xfa, 0xff, 0xfa] })),
  },
  raw: musicFrames,
}
