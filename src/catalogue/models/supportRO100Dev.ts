/*
 * Lists the ro100 keyboards, by cable only: one row each, with the id taken from the name, such as
 * 551 from `ro100_k98_0551`.
 */
import { qv200_BTOther } from '../otherSetting/qv200Other.ts'
import { deviceList, MAKER, type ModelName } from './deviceList.ts'

export const supportRO100Dev = deviceList<ModelName<'ro100'>>({ featureReportByteLength: 65 }, [
  {
    wired: { vid: 0x25a7, pid: 0x2301 },
    layers: [4, 1],
    otherSetting: qv200_BTOther,
    driver: { class: 'RO100COMMON' },
    models: {
      f01: ['ro100_k104_1122'],
      [MAKER]: ['ro100_k98_0551', 'ro100_ro108_0550', 'ro100_ro87_0549', 'ro100_ro83_0548'],
    },
  },
])
