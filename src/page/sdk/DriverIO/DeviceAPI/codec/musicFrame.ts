import { CheckSumType } from '../../../../../contract/driver.ts'
import { fullReport } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { musicWindow, packedLevels } from './musicWindow.ts'
import { secondNumbering } from './numbering.ts'

const { BIT7, NONE } = CheckSumType

/** Sends the levels as the QV500 line and the mouse take them; a receiver has to be told the length first. */
export function sendMusicFrame(
  device: USBDevice,
  levels: ArrayLike<number>,
  start: number,
  announce = false,
): Promise<boolean> {
  const { is24, isblue } = device.deviceType
  const window = musicWindow(levels, start)
  return device.transfer(async (link) => {
    if (!is24 && !isblue)
      return link.writeRawFeatureCmd(fullReport([secondNumbering.AUDIO, 0, 0, 0, 0, 0, 0, 0, ...window]), BIT7, 0)
    const packed = packedLevels(window)
    if (is24 && announce) await link.fe_24_set_next_pack_length(packed.length)
    // The firmware expects the upper half of the levels once more, unpacked, behind the packed ones.
    const frame = fullReport([secondNumbering.AUDIO, ...packed, ...window.subarray(packed.length)])
    return link.writeRawFeatureCmd(isblue ? [0x56, 0x0c, ...frame] : frame, NONE, 0)
  })
}
