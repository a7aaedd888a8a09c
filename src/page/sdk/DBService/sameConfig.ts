import { compareStructural } from 'mobx'
import type { ConfigRecord, ConfigValue } from '../../../contract/profile.ts'

/** The fields that have a value: an absent field and an empty one are the same. */
const filled = (record: object): object =>
  Object.fromEntries(
    Object.entries(record).filter(([, value]) => value !== undefined && value !== null && value !== ''),
  )

/** What an assignment does, without the slot that a device gave its macro. */
function meaningOf(item: ConfigValue): object {
  if (item.type !== 'ConfigMacro') return filled(item)
  const { macroIndex, ...macro } = item
  return filled(macro)
}

const isSameAssignment = (a: ConfigValue, b: ConfigValue): boolean => compareStructural(meaningOf(a), meaningOf(b))

/** Order and repetitions don't matter. */
const isSameKeyList = (a: ConfigValue[], b: ConfigValue[]): boolean =>
  a.every((item) => b.some((other) => isSameAssignment(item, other))) &&
  b.every((item) => a.some((other) => isSameAssignment(item, other)))

const listOf = (list: object[] = []): object[] => list.map(filled)

/** Whether a stored profile is what the device holds. Names and lighting effects are not compared. */
export function checkConfigValueEqual(a: Partial<ConfigRecord>, b: Partial<ConfigRecord>): boolean {
  return (
    a.reportRate === b.reportRate &&
    compareStructural(a.dpi ?? [], b.dpi ?? []) &&
    (!a.value || !b.value || isSameKeyList(a.value, b.value)) &&
    compareStructural(listOf(a.lightPic), listOf(b.lightPic))
  )
}
