import { join } from 'node:path'
import { simulatedPaths } from '../../contract/simulation.ts'
import { readJson } from '../appConfig.ts'
import type { Places } from '../places.ts'
import { simulatesDevices } from '../simulatesDevices.ts'

/** `SERVICES.json`: the addresses of this build's services. A service that is left without one is off. */
export interface ServiceSettings {
  /** Any public site: its `Date` header tells the time. */
  clock: string
  weather: { address: string; appid: string; appsecret: string }
  /** Accounts, and shared profiles and macros. */
  account: string
  /** Shared pictures: the requests, and where the files lie. */
  pictures: { address: string; files: string }
  /** New versions: the requests, and where the files lie. */
  upgrade: {
    address: string
    files: string
    /** The maker's Ed25519 key as PEM text. Where it is given, programs and firmware are installed only with its signature. */
    publicKey: string
  }
  /** Usage reports, and the nine digits of the account that they go to. */
  analytics: { address: string; account: string }
}

/** The addresses at which the simulated device service on this port stands in for the services. */
export function simulatedServices(port: number): Omit<ServiceSettings, 'analytics'> {
  const at = (service: keyof typeof simulatedPaths) => `http://127.0.0.1:${port}${simulatedPaths[service]}`
  return {
    clock: at('clock'),
    weather: { address: at('weather'), appid: '', appsecret: '' },
    account: at('account'),
    pictures: { address: at('pictures'), files: at('pictureFiles') },
    upgrade: { address: at('upgrade'), files: at('upgradeFiles'), publicKey: '' },
  }
}

/** The services of this start. Real devices never meet a simulated one: it offers made-up firmware. */
export function readServices({ appFolder, devicePort }: Pick<Places, 'appFolder' | 'devicePort'>): ServiceSettings {
  const given = readJson<ServiceSettings>(join(appFolder, 'SERVICES.json'))
  if (!simulatesDevices(appFolder)) return given
  const simulated = simulatedServices(devicePort)
  // One login serves both, and a server that doesn't know it logs the user out.
  const { account, pictures } = given.account || given.pictures.address ? given : simulated
  return {
    ...given,
    account,
    pictures,
    clock: given.clock || simulated.clock,
    weather: (given.weather.address ? given : simulated).weather,
    upgrade: (given.upgrade.address ? given : simulated).upgrade,
  }
}
