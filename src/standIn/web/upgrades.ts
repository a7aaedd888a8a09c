import { deviceTypeOf } from '../../catalogue/supportDev.ts'
import type { AppVersionReply, FwVersionReply, VexVersionReply } from '../../contract/cloud.ts'
import { simulatedPaths } from '../../contract/simulation.ts'
import { lineOf } from '../firmware/lines.ts'
import type { Keep, Reply, Routes } from './route.ts'
import { applicationFile, deviceServiceFile, firmwareFile } from './upgradeFiles.ts'

type Offered = 'application' | 'service' | 'firmware'

export interface UpgradeControl {
  /**
   * Offers a version: an application as "260.3.0", a device service as "v188", every keyboard's firmware as "v107" or
   * "v107_oledv107_mledv107". Without a version the offer is withdrawn. `lowest` is the oldest application that may
   * take it.
   */
  offer(what: Offered, version?: string | null, lowest?: string): Promise<void>
}

type Offers = Partial<Record<Offered, { version: string; lowest: string }>>

const anyApplication = '0.0.0'

/** A simulated device begins with version 105 in each controller. */
const firstOffers = (): Offers => ({ firmware: { version: 'v106_oledv106_mledv106', lowest: anyApplication } })

/** The command that starts the boot loader of a screen; the lines that know it can upgrade their switches, too. */
const enterScreenBootLoader = 0x30

/** The parts of a firmware version for which a model has a controller that can be upgraded; a mouse has none. */
function versionFor(id: number, version: string): string | undefined {
  const row = deviceTypeOf(id)
  if (row?.type !== 'keyboard') return undefined
  const { LED, magnetism } = (enterScreenBootLoader in lineOf(row.name).firmware.commands && row.otherSetting) || {}
  const fits = (part: string) => (LED || !part.includes('oled')) && (magnetism || !part.includes('mled'))
  return version.split('_').filter(fits).join('_')
}

const answer = (data: AppVersionReply | FwVersionReply | VexVersionReply | undefined): Reply => ({
  body: data ? { code: 0, data } : { code: 1, err_message: 'Record not found' },
})

/** The upgrade server. A file is made when it is asked for, from the version that is its name. */
export function upgradeService(keep: Keep, save: () => void, program?: string) {
  const offers = keep('offers', firstOffers)
  const { upgrade, upgradeFiles } = simulatedPaths
  const routes: Routes = {
    [`POST ${upgrade}/get_app_version`]() {
      const offer = offers.application
      return answer(
        offer && {
          version_str: offer.version,
          lowest_version_str: offer.lowest,
          file_path: `application/${offer.version}`,
        },
      )
    },
    [`POST ${upgrade}/get_vex_version`]() {
      const offer = offers.service
      return answer(offer && { vex_driver_version_str: offer.version, file_path: `service/${offer.version}` })
    },
    [`POST ${upgrade}/get_fw_version`]({ json }) {
      const offer = offers.firmware
      const version = offer && versionFor(json<{ dev_id: number }>().dev_id, offer.version)
      if (!version) return answer(undefined)
      return answer({ version_str: version, lowest_app_version_str: offer.lowest, file_path: `firmware/${version}` })
    },
    [`GET ${upgradeFiles}/application/*`]: async ({ name }) => ({ body: await applicationFile(name) }),
    [`GET ${upgradeFiles}/service/*`]: () => ({ body: deviceServiceFile(program) }),
    [`GET ${upgradeFiles}/firmware/*`]: async ({ name }) => ({ body: await firmwareFile(name) }),
  }
  const control: UpgradeControl = {
    async offer(what, version, lowest = anyApplication) {
      if (!['application', 'service', 'firmware'].includes(what)) throw new Error(`"${what}" can't be offered.`)
      // On the command line "261.1" is a number.
      offers[what] = version ? { version: String(version), lowest: String(lowest) } : undefined
      save()
    },
  }
  return { routes, control }
}
