import { join } from 'node:path'
import type { Desktop, StartInfo, WindowOperations } from '../contract/desktop.ts'
import { EventHub } from '../contract/events.ts'
import { readAppConfig, readJson } from './appConfig.ts'
import { changeLanguage, languageInUse } from './changeLanguage.ts'
import { Database } from './database/database.ts'
import { withPlainErrors } from './database/plainErrors.ts'
import { DeviceService } from './deviceService.ts'
import type { Places } from './places.ts'
import { DeviceProgram } from './sdkAPI.ts'
import { Account } from './services/account.ts'
import { analytics } from './services/analytics.ts'
import { Pictures } from './services/pictures.ts'
import { screenServices } from './services/screenServices.ts'
import { readServices } from './services/settings.ts'
import { Upgrade } from './services/upgrade.ts'
import { slidePicture } from './slidePicture.ts'
import { systemLocale } from './systemLocale.ts'

/** The machine as the contract offers it, and the way to put everything away again. */
export interface RunningDesktop {
  desktop: Desktop
  events: EventHub
  startInfo(): StartInfo
  /** Begins with what the page will need first, while the page still loads. */
  prepare(): void
  /** The page has gone, whichever way. */
  pageLeft(): void
  /** Comes before the end, while the page is still there. */
  finishUpgrades(): Promise<void>
  close(): Promise<void>
}

export function createDesktop(
  places: Omit<Places, 'pagePort'>,
  window: WindowOperations,
  hasOwnWindow = () => false,
): RunningDesktop {
  const { appFolder, dataFolder, devicePort } = places
  const { kCompany } = readAppConfig(appFolder).settings
  const services = readServices(places)
  const events = new EventHub()
  const program = new DeviceProgram(appFolder, dataFolder, devicePort)
  const deviceService = new DeviceService(program, devicePort, events)
  const database = new Database(join(dataFolder, 'db'), kCompany)
  const upgrade = new Upgrade(services.upgrade, kCompany, places, events)

  return {
    events,
    desktop: {
      deviceService,
      database: withPlainErrors(database),
      company: {
        changeLanguage: (language, click) => changeLanguage(appFolder, language, click),
        slidePicture: (place) => slidePicture(appFolder, place),
      },
      services: { ...screenServices(services), ...analytics(services.analytics, dataFolder) },
      account: withPlainErrors(new Account(services.account, kCompany, database)),
      pictures: withPlainErrors(new Pictures(services.pictures, kCompany, database, join(appFolder, 'downImage'))),
      upgrade,
      window,
    },
    startInfo() {
      const { settings, devicePictures } = readAppConfig(appFolder)
      const locale = systemLocale()
      return {
        ...settings,
        blockCloud: languageInUse(settings, locale),
        platform: process.platform === 'win32' || process.platform === 'darwin' ? process.platform : 'linux',
        firmware: readJson(join(appFolder, 'FIRMWARE.json')),
        locale,
        pictures: {
          default_logo: '/company/default_logo.png',
          login_logo: '/company/login_logo.png',
          topnav_logo: '/company/topnav_logo.png',
          dev: '/company/dev/',
        },
        devicePictures,
        services: {
          account: !!services.account,
          pictures: !!services.pictures.address,
          upgrade: !!services.upgrade.address,
          weather: !!services.weather.address,
        },
        hasOwnWindow: hasOwnWindow(),
      }
    },
    prepare() {
      program.startEarly()
      database.prepare()
    },
    pageLeft() {
      void upgrade.setFlashing(false)
      void deviceService.part()
    },
    finishUpgrades: () => upgrade.finish(),
    async close() {
      await deviceService.close()
      await database.close()
    },
  }
}
