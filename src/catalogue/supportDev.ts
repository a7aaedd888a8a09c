import type { StartInfo } from '../contract/desktop.ts'
import { type DeviceTypeRecord, SONIX_VID } from '../contract/device.ts'
import { withoutStreaming } from './lightLayout/menu.ts'
import { DEFAULTS } from './models/deviceList.ts'
import type { Driver } from './models/driver.ts'
import { supportMouseDev } from './models/supportMouseDev.ts'
import { supportQUORDev } from './models/supportQUORDev.ts'
import { supportQV200Dev } from './models/supportQV200Dev.ts'
import { supportQV400Dev } from './models/supportQV400Dev.ts'
import { supportQV500Dev } from './models/supportQV500Dev.ts'
import { supportRO100Dev } from './models/supportRO100Dev.ts'
import { supportSONIXDev } from './models/supportSONIXDev.ts'
import { supportZU3016VDev } from './models/supportZU3016VDev.ts'

/** In this order: a receiver's row finds its keyboard's by position, also across the border of two lists. */
const LISTS = {
  supportSONIXDev,
  supportQUORDev,
  supportQV200Dev,
  supportRO100Dev,
  supportQV400Dev,
  supportQV500Dev,
  supportMouseDev,
  supportZU3016VDev,
}
export type CatalogueList = keyof typeof LISTS

/** Every supported device on each of its connections. */
export const supportDev: readonly DeviceTypeRecord[] = Object.values(LISTS).flatMap(({ rows }) => rows)

const positions = new Map(supportDev.map(({ id }, position) => [id, position]))
const drivers = new Map<string, Driver>(Object.values(LISTS).flatMap((list) => [...list.drivers]))
const members = new Map(
  Object.entries(LISTS).flatMap(([list, { rows }]) => rows.map(({ id }) => [id, list as CatalogueList] as const)),
)

export function deviceTypeOf(id: number): DeviceTypeRecord | undefined {
  const position = positions.get(id)
  return position === undefined ? undefined : supportDev[position]
}

export const isIn = (list: CatalogueList, id: number): boolean => members.get(id) === list

/** How a device name is driven. Nothing: the device is recognised, but no class drives it. */
export const driverOf = (name: string): Driver | undefined => drivers.get(name)

/** The id under which both connections of a device keep what they share: that of the keyboard's own row. */
export function twinId(id: number): number {
  const position = positions.get(id)
  if (id >= 0 || position === undefined) return id
  const next = supportDev[position + 1]
  const twin = next?.name === supportDev[position]?.name ? next : supportDev[position - 1]
  return twin?.id ?? id
}

/** Devices in their boot loader, waiting for firmware. */
const bootLoaders = [
  { id: 999, name: 'help', vid: SONIX_VID, pid: 0x7040, usage: 1, usagePage: 12 },
  { id: 998, name: 'helpQuor', vid: 0x0461, pid: 0x4001, usage: 6, usagePage: 1 },
  { id: 997, name: 'helpQuor', vid: 0x0461, pid: 0x4001, usage: 1, usagePage: 0xff01 },
  { id: 996, name: 'helpLN', vid: 0x25a7, pid: 0x2300, usage: 6, usagePage: 1 },
]

/** What a build's database holds: the catalogue as the platform offers it, and the boot loaders. */
export const deviceTypesFor = (platform: StartInfo['platform'], company: string): DeviceTypeRecord[] => [
  ...supportDev.map((row) =>
    platform === 'win32'
      ? row
      : { ...row, layout: withoutStreaming(row.layout), logoLayout: withoutStreaming(row.logoLayout) },
  ),
  ...bootLoaders.map((row) => ({ ...DEFAULTS, ...row, displayName: 'help', company })),
]
