import { sum, uint16, uint24, uint32 } from './bytes.ts'
import { type Commands, type Firmware, guarded, Refused, reading, taken, writing } from './command.ts'
import { guards, mustCarry } from './guards.ts'
import type { Hardware } from './hardware.ts'

/** The report that ends the keyboard's firmware and starts its boot loader. */
export const enterBootLoader = guarded(
  7,
  writing(0x7f, (device, report) => {
    mustCarry(report, guards.bootEntry, 1)
    device.enterBootLoader()
  }),
)

/** The report that ends an upgrade is not acknowledged: the keyboard is gone before. */
function startFirmware(device: Hardware): never {
  device.startFirmware()
  throw new Refused('The keyboard has restarted.')
}

/** The boot loader of most lines. An image that does not fit its description leaves the keyboard in it. */
export const quorBootLoader: Firmware = {
  commands: reading(0xba, (device, report) => {
    const packets = uint16(report, 2)
    if (report[1] === 0xc0) device.takeImage(packets)
    else if (report[1] === 0xc2) {
      const { image } = device
      const length = uint24(report, 7)
      const isWhole = image.length === packets * 64 && Math.ceil(length / 64) === packets
      if (isWhole && (sum(image) & 0xffffff) === uint24(report, 4)) startFirmware(device)
    } else throw new Refused('The boot loader does not know this report.')
    return [report]
  }),
}

/** The boot loader of the RO100 line: it knows the packets' count, and answers only when that is right. */
export const lnBootLoader: Firmware = {
  commands: guarded(
    7,
    taken(0x01),
    writing(0x02, (device, report) => device.takeImage(uint32(report, 1))),
    reading(0x83, (device, report) => (device.image.length === uint32(report, 1) * 64 ? [report] : [])),
    writing(0x7f, startFirmware),
  ),
}

/** A keyboard of the first lines is upgraded where it is: numbered steps, and bare data before the last of them. */
export const updateInPlace: Commands = writing(guards.updateEntry[0] ?? 0, (device, entry) => {
  mustCarry(entry, guards.updateEntry, 0)
  const steps = [1, 3, 5, 7]
  const packets: Uint8Array[] = []
  device.data = (report) => {
    const isStep = report[0] === steps[0] && guards.updateStep.every((byte, n) => report[1 + n] === byte)
    if (isStep) steps.shift()
    else if (steps.length === 1) packets.push(report)
    else throw new Refused(`Step ${steps[0]} of the update is missing.`)
    if (steps.length === 0) {
      device.data = undefined
      device.image = Buffer.concat(packets)
      startFirmware(device)
    }
    return [report]
  }
})
