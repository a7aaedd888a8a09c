import type { DeviceTypeRecord } from '../../contract/device.ts'
import { desktop, startInfo } from '../desktop.ts'

const VERSION_KEY = 'gaversion'
/** Stands under a model's name once the model was reported. */
const REPORTED = '3'

function track(report: Record<string, string>): void {
  desktop()
    .services.track(report)
    .catch((error) => console.warn('usage report: ', error))
}

const trackEvent = (category: string, action: string): void => track({ t: 'event', ec: category, ea: action })

/** Anonymous usage reports. Nothing depends on what becomes of them. */
export const GA = {
  trackPage: (page: string): void => track({ t: 'pageview', dp: page }),

  /** Reports each version of the application and each model once. */
  gaDevice({ name, company, version }: DeviceTypeRecord): void {
    const { kAppVersion } = startInfo()
    if (localStorage.getItem(VERSION_KEY) !== kAppVersion) {
      trackEvent('appVersion', kAppVersion)
      localStorage.setItem(VERSION_KEY, kAppVersion)
    }
    if (localStorage.getItem(name) === REPORTED) return
    trackEvent(company, `${name}_${version ?? null}`)
    localStorage.setItem(name, REPORTED)
  },
}
