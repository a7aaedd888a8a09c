import type { SonixLight } from '../../catalogue/models/driver.ts'
import { driverOf } from '../../catalogue/supportDev.ts'
import { type Commands, setting, type Which, writing } from './command.ts'
import type { Hardware } from './hardware.ts'

/** The mode of the picture effect, on the lighting firmwares of the Sonix chip that have several slots. */
const sonixModes: Partial<Record<SonixLight, number>> = { B: 12, C: 12, D: 12, E: 11, M: 11, P: 10 }

export function sonixPictureMode({ row }: Hardware): number | undefined {
  const light = driverOf(row.name)?.sonixLight
  return light && sonixModes[light]
}

/** Whole pictures are read and written in the slot that the light shows, or showed last. */
export const shownSlot: Which = (device) => device.memory.read('pictureSlot', [0])[0]

/** The main light: mode, speed, brightness, option, red, green, blue. The option of the picture effect names its slot. */
export function mainLight(
  id: number,
  initial: number[],
  pictureMode: (device: Hardware) => number | undefined,
): Commands {
  const light = setting('light', id, { at: 1, initial })
  return {
    ...light,
    ...writing(id, (device, report) => {
      const [, mode, , , option = 0] = report
      if (mode === pictureMode(device)) device.memory.write('pictureSlot', Uint8Array.of(option >> 4), [0])
      light[id]?.run(device, report)
    }),
  }
}
