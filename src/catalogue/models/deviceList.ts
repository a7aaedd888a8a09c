import type { DeviceTypeRecord, Layout, OtherSetting } from '../../contract/device.ts'
import type { BoardName } from '../boards/boards.ts'
import type { Driver } from './driver.ts'

/** The key of the company that the application is built for unless another one is set. */
export const MAKER = 'lintaver'

type Variant = '' | `_${'dm' | '24' | '24_noled' | 'bt' | 'single'}`

/**
 * `qv500_k82r_1259`: firmware line, board, id, and how the model connects or lights (`_dm`: by cable only). The key
 * matrix and the on-screen keys follow from the board, all else from the series in which the name stands: a new model
 * is one more name there.
 */
export type ModelName<Line extends string> = `${Line}_${BoardName}_${number}${Variant}`

/** A device whose name does not say its id: a model under a further id, or one without a serial. */
export interface Unit<Name extends string> {
  id: number
  name: Name
}
export const at = <Name extends string>(id: number, name: Name): Unit<Name> => ({ id, name })

interface UsbId {
  vid: number
  pid: number
}

/** What the rows of a list or of a series share. */
interface Shared {
  type?: DeviceTypeRecord['type']
  displayName?: string
  usage?: number
  usagePage?: number
  /** Profiles are exchanged within a group only. */
  group?: string
  featureReportByteLength?: number
  layout?: Layout
  logoLayout?: Layout
  otherSetting?: OtherSetting
}

/** Models that differ only in their keys and their company. */
export interface Series<Name extends string> extends Shared {
  /** The USB interface of the keyboard itself, and that of its receiver: one row for each. */
  wired?: UsbId
  receiver?: UsbId
  /** The keyboard's own row stands in front of its receiver's. */
  wiredFirst?: true
  /** How many the device holds. */
  layers?: [profiles: number, fn: number]
  /** Absent: the models are recognised, but nothing drives them. */
  driver?: Driver
  /** By company key. */
  models: Record<string, readonly (Name | Unit<Name>)[]>
}

/** Writes each series as one line, with the USB interfaces and what else they share given once. */
export const seriesOf =
  <Name extends string>(common: Partial<Series<Name>>) =>
  (
    layers: Series<Name>['layers'],
    layout: Layout,
    otherSetting: OtherSetting,
    models: Series<Name>['models'],
  ): Series<Name> => ({ ...common, layers, layout, otherSetting, models })

/** A receiver half's id in the device list: with bit 31 set, as a signed number or as a negated unsigned one. */
export const signedHalf = (id: number): number => id - 2 ** 31
const negatedHalf = (id: number): number => -(2 ** 31 + id)

export interface DeviceList {
  rows: readonly DeviceTypeRecord[]
  /** By device name. */
  drivers: ReadonlyMap<string, Driver>
}

export const DEFAULTS = {
  type: 'keyboard',
  usage: 6,
  usagePage: 1,
  group: 'lintaver_k_rgb',
  support_onboard: 2,
  layer: 0,
  fnLayer: 0,
  needLock: false,
  devAddr: -1,
  venderAddr: '',
  is24: false,
} satisfies Partial<DeviceTypeRecord>

/** "K82R 1259" for `qv500_k82r_1259`. */
const title = (name: string): string => (/_\d/.test(name) ? name.split('_').slice(1).join(' ').toUpperCase() : name)

/** The rows of one firmware line, in the order in which the series and their models stand. */
export function deviceList<Name extends string>(
  line: Shared & { receiverId?: (id: number) => number },
  series: readonly Series<Name>[],
): DeviceList {
  const { receiverId = negatedHalf, ...common } = line
  const drivers = new Map<string, Driver>()
  const rows = series.flatMap(
    ({ wired, receiver, wiredFirst, layers: [layer, fnLayer] = [0, 0], driver, models, ...shared }) =>
      Object.entries(models).flatMap(([company, units]) =>
        units.flatMap((unit) => {
          const { id, name } = typeof unit === 'string' ? at(Number(unit.split('_')[2]), unit) : unit
          if (driver) drivers.set(name, driver)
          const row = { ...DEFAULTS, displayName: title(name), ...common, ...shared, layer, fnLayer, company, name }
          const own = wired ? [{ ...row, ...wired, id }] : []
          const half = receiver ? [{ ...row, ...receiver, id: receiverId(id) }] : []
          return wiredFirst ? [...own, ...half] : [...half, ...own]
        }),
      ),
  )
  return { rows, drivers }
}
