import { quorcommonLayout2 } from '../lightLayout/quorcommonLayout.ts'
import { qv200CommonLayout, qv200CommonLayoutOne, qv200CommonLayoutThree } from '../lightLayout/qv200CommonLayout.ts'
import { qv200Other, qv200OtherSleep } from '../otherSetting/qv200Other.ts'
import { at, deviceList, type ModelName, type Series, signedHalf } from './deviceList.ts'
import type { Driver } from './driver.ts'

const receiver = { vid: 0x25a7, pid: 0x2422 }
const wired = { vid: 0x3151, pid: 0x4007 }
const driver: Driver = { class: 'QV200Common' }
type Name = ModelName<'quor' | 'qv200' | 'qv300' | 'qv400'>
const common: Partial<Series<Name>> = {
  receiver,
  wired,
  layers: [3, 1],
  layout: qv200CommonLayoutOne,
  otherSetting: qv200Other,
  driver,
}

export const supportQV400Dev = deviceList<Name>(
  { usage: 2, usagePage: 0xffff, featureReportByteLength: 65, receiverId: signedHalf },
  [
    { ...common, models: { c01: [at(2486, 'qv300_k84_0538')] } },
    { ...common, wiredFirst: true, models: { c01: [at(574, 'qv300_k84_0538')] } },
    { ...common, models: { c01: [at(573, 'qv300_k68_0537')] } },
    { ...common, wiredFirst: true, models: { c01: [at(572, 'qv300_k68_0537')] } },
    { ...common, models: { c02: [at(571, 'qv300_k87_0536')] } },
    { ...common, wiredFirst: true, models: { c02: [at(570, 'qv300_k87_0536')] } },
    { ...common, models: { c02: [at(569, 'qv200_k104_0534')] } },
    { ...common, wiredFirst: true, models: { c02: [at(568, 'qv200_k104_0534')] } },
    { ...common, models: { c03: ['qv400_k82_0567', 'qv400_k67_0566', 'qv400_k83_0565', 'qv400_k66_0564'] } },
    {
      ...common,
      wiredFirst: true,
      models: { c04: ['qv400_k97_0563', 'qv400_k68r_0562', 'qv400_k69s_0561', 'qv400_k108_0560', 'qv400_k68jp_0559'] },
    },
    {
      receiver,
      wired,
      wiredFirst: true,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200Other,
      driver,
      models: { c05: ['qv400_k82_0558'] },
    },
    {
      receiver: wired,
      wired,
      wiredFirst: true,
      layers: [0, 1],
      layout: qv200CommonLayout,
      otherSetting: qv200OtherSleep,
      driver,
      models: { c06: [at(557, 'qv300_k98_0535')] },
    },
    {
      receiver: wired,
      wired,
      wiredFirst: true,
      layers: [0, 1],
      layout: qv200CommonLayout,
      otherSetting: qv200OtherSleep,
      models: { c06: [at(556, 'qv300_k87iso_0533')] },
    },
    { wired, layers: [4, 1], layout: qv200CommonLayoutThree, driver, models: { c07: ['qv400_k68n_0555'] } },
    { wired, layers: [1, 0], layout: quorcommonLayout2, models: { c08: [at(554, 'quor_k87_0179')] } },
  ],
)
