/*
 * Lists one mouse under two ids, 923 and -11, whose rows share name, driver and cable ids.
 */
import { commonMouseLayout } from '../lightLayout/commonLayout.ts'
import { commonMouseOther } from '../otherSetting/commonMouseOther.ts'
import { at, deviceList, MAKER } from './deviceList.ts'

const mouse = {
  wired: { vid: 0x3151, pid: 0x400b },
  layout: commonMouseLayout,
  driver: { class: 'CommonMouse' },
} as const

/**
 * The second series gives no `layers`, so its row gets 0 for both `layer` and `fnLayer`.
 */
export const supportMouseDev = deviceList<'common_mouse'>(
  { type: 'mouse', usage: 2, usagePage: 0xffff, featureReportByteLength: 65, displayName: 'commonMouse' },
  [
    { ...mouse, layers: [8, 1], otherSetting: commonMouseOther, models: { [MAKER]: [at(923, 'common_mouse')] } },
    { ...mouse, models: { [MAKER]: [at(-11, 'common_mouse')] } },
  ],
)
