import { CheckSumType } from '../../../../contract/driver.ts'
import { fullReport, type Report } from '../usb/report.ts'
import type { USBDevice } from '../usb/USBDevice.ts'
import { laterPackedMusic, musicReport, musicWindow, type PackedMusic, packedMusic } from './codec/musicReport.ts'
import { secondNumbering } from './codec/numbering.ts'
import { withCheckByte } from './codec/pagedReports.ts'

const { BIT7, NONE } = CheckSumType
const { AUDIO } = secondNumbering
const BLUETOOTH_HEADER = [0x56, 0x0c]

const sendRaw = (device: USBDevice, report: Report, check: CheckSumType): Promise<boolean> =>
  device.writeRawFeatureCmd(fullReport(report), check, 0)

const throughReceiver = (device: USBDevice, { report, length }: PackedMusic, announce: boolean): Promise<boolean> =>
  device.transfer(async (link) => {
    if (announce) await link.fe_24_set_next_pack_length(length)
    return link.writeRawFeatureCmd(fullReport(report), NONE, 0)
  })

/** Sends the levels as the QV200 line takes them. */
export function sendMusic(device: USBDevice, levels: ArrayLike<number>, start: number, announce = false) {
  const window = musicWindow(levels, start)
  return device.deviceType.is24
    ? throughReceiver(device, packedMusic(AUDIO, window), announce)
    : sendRaw(device, withCheckByte(musicReport(AUDIO, window)), BIT7)
}

/** Sends the levels as the QV500 line and the mouse take them. */
export function sendLaterMusic(device: USBDevice, levels: ArrayLike<number>, start: number, announce = false) {
  const { is24, isblue } = device.deviceType
  const window = musicWindow(levels, start)
  if (!is24 && !isblue) return sendRaw(device, musicReport(AUDIO, window), BIT7)
  const packed = laterPackedMusic(AUDIO, window)
  return isblue
    ? sendRaw(device, [...BLUETOOTH_HEADER, ...fullReport(packed.report)], NONE)
    : throughReceiver(device, packed, announce)
}
