import { CheckSumType } from '../../../../contract/driver.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { fullReport, HEADER_LENGTH, isWhole, REPORT_LENGTH, type Report } from '../usb/report.ts'
import type { USBDevice } from '../usb/USBDevice.ts'
import { type PageRequest, type PageTransfer, reportPage } from './codec/pagedReports.ts'

/** False at the first page that is refused; the pages before it are not undone. */
export const writePages = (
  device: USBDevice,
  transfer: PageTransfer,
  argument: number,
  data: Uint8Array,
): Promise<boolean> =>
  device.transfer(async ({ writeFeatureCmd }) => {
    const { check = CheckSumType.NONE, delay } = transfer
    for (let page = 0; page < transfer.pages; page++) {
      const report = reportPage(transfer, argument, page, data)
      if (transfer.announced && !(await writeFeatureCmd(report.subarray(0, HEADER_LENGTH), check, delay))) return false
      if (!(await writeFeatureCmd(report, check, delay))) return false
    }
    if (transfer.pause) await sleep(transfer.pause)
    return true
  })

/** Every reply is 64 bytes of data. Nothing when one is missing or short. */
export const readPages = (device: USBDevice, request: PageRequest, argument: number): Promise<Uint8Array | undefined> =>
  device.transfer(async ({ commonFeature }) => {
    const data = new Uint8Array(REPORT_LENGTH * request.pages)
    for (let page = 0; page < request.pages; page++) {
      const reply = await commonFeature(fullReport([request.command, argument, page]), request.check)
      if (!isWhole(reply)) return undefined
      data.set(reply.subarray(0, REPORT_LENGTH), REPORT_LENGTH * page)
    }
    return data
  })

/** The older way: a header report, then the data as raw reports. */
export const writeRawPackets = (
  device: USBDevice,
  header: Report,
  data: Uint8Array,
  packets: number,
  headerCheck?: CheckSumType,
): Promise<boolean> =>
  device.transfer(async ({ writeFeatureCmd }) => {
    if (!(await writeFeatureCmd(fullReport(header), headerCheck))) return false
    const packet = (at: number) => fullReport(data.subarray(REPORT_LENGTH * at, REPORT_LENGTH * (at + 1)))
    return device.sendPackets(Array.from({ length: packets }, (_, at) => packet(at)))
  })

/** The request is only acknowledged; the data follows in reports of its own. Nothing when one is missing or short. */
export const readRawPackets = (
  device: USBDevice,
  request: Report,
  packets: number,
  options: { check?: CheckSumType; delay?: number } = {},
): Promise<Uint8Array | undefined> =>
  device.transfer(async ({ writeRequest, readFeatureCmd }) => {
    if (!(await writeRequest(fullReport(request), options.check))) return undefined
    // The acknowledgement, which decides nothing.
    await readFeatureCmd()
    const replies: (Uint8Array | undefined)[] = []
    // Each is fetched, also after a gap: one left behind would pass for the answer to the next request.
    for (let packet = 0; packet < packets; packet++) replies.push(await readFeatureCmd(options.delay))
    if (!replies.every(isWhole)) return undefined
    return Uint8Array.from(replies.flatMap((reply) => [...reply.subarray(0, REPORT_LENGTH)]))
  })
