import { log16Num } from '../../../../utils/log16Num.ts'
import { REPORT_LENGTH } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import type { Progress } from '../DeviceInterface.ts'
import { firmwareGuard } from './firmwareGuards.ts'

/**
 * Replaces the firmware of the first line over the keyboard's ordinary reports. Its replies are not examined and may
 * stay out; a refused report ends the upgrade.
 */
export async function upgradeInPlace(device: USBDevice, file: Uint8Array, progress: Progress): Promise<boolean> {
  const entry = firmwareGuard('updateEntry')
  const marker = firmwareGuard('updateStep')
  return device.transfer(async ({ send64, readFeatureCmd }) => {
    const step = (number: number, value = 0) => send64([number, ...marker, 0, 0, 0, 0, 0, 0, value])
    const logReply = async (label: string) => log16Num(label, await readFeatureCmd())

    if (!(await send64(entry)) || !(await step(1))) return false
    await logReply('update step 1:')
    if (!(await step(3)) || !(await step(5, 0x04))) return false
    await logReply('update step 5:')
    for (let offset = 0; offset < file.length; offset += REPORT_LENGTH) {
      progress(offset / file.length)
      if (!(await send64(file.subarray(offset, offset + REPORT_LENGTH)))) return false
    }
    await logReply('update result:')
    // It may restart before it answers. Its version tells whether it took the firmware.
    await step(7, 0xff).catch(console.warn)
    progress(1)
    return true
  })
}
