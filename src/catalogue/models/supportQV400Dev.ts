/*
 * Builds the rows and drivers for a second set of keyboards, which all use usage 2 on page 0xffff.
 * Several names also occur in the qv200 list, here under other ids given through `at`. Factories
 * fix the USB ids, the driver and which half comes first; since rows keep the order of the series,
 * a model that needs another order gets a series of its own.
 */
import { quorcommonLayout2 } from '../lightLayout/quorcommonLayout.ts'
import { qv200CommonLayout, qv200CommonLayoutOne, qv200CommonLayoutThree } from '../lightLayout/qv200CommonLayout.ts'
import { qv200Other, qv200OtherSleep } from '../otherSetting/qv200Other.ts'
import { at, deviceList, type ModelName, seriesOf, signedHalf } from './deviceList.ts'
import type { Driver } from './driver.ts'

const receiver = { vid: 0x25a7, pid: 0x2422 }
const wired = { vid: 0x3151, pid: 0x4007 }
const driver: Driver = { class: 'QV200Common' }
type Name = ModelName<'quor' | 'qv200' | 'qv300' | 'qv400'>
const pair = seriesOf<Name>({ receiver, wired, driver })
/**
 * Same ids and driver as `pair`, but the cable row leads: 574 comes before -2147483074, its
 * receiver half.
 */
const wiredFirst = seriesOf<Name>({ receiver, wired, driver, wiredFirst: true })
/** Without a receiver's ids of its own. */
const sameIds = seriesOf<Name>({ receiver: wired, wired, wiredFirst: true })

/**
 * The first eight series alternate between the two orders, so merging neighbours would reorder
 * rows. `sameIds` brings no driver; the series for id 557 adds one, while 556 is merely
 * recognised.
 */
export const supportQV400Dev = deviceList<Name>(
  { usage: 2, usagePage: 0xffff, featureReportByteLength: 65, receiverId: signedHalf },
  [
    pair([3, 1], qv200CommonLayoutOne, qv200Other, { c01: [at(2486, 'qv300_k84_0538')] }),
    wiredFirst([3, 1], qv200CommonLayoutOne, qv200Other, { c01: [at(574, 'qv300_k84_0538')] }),
    pair([3, 1], qv200CommonLayoutOne, qv200Other, { c01: [at(573, 'qv300_k68_0537')] }),
    wiredFirst([3, 1], qv200CommonLayoutOne, qv200Other, { c01: [at(572, 'qv300_k68_0537')] }),
    pair([3, 1], qv200CommonLayoutOne, qv200Other, { c02: [at(571, 'qv300_k87_0536')] }),
    wiredFirst([3, 1], qv200CommonLayoutOne, qv200Other, { c02: [at(570, 'qv300_k87_0536')] }),
    pair([3, 1], qv200CommonLayoutOne, qv200Other, { c02: [at(569, 'qv200_k104_0534')] }),
    wiredFirst([3, 1], qv200CommonLayoutOne, qv200Other, { c02: [at(568, 'qv200_k104_0534')] }),
    pair([3, 1], qv200CommonLayoutOne, qv200Other, {
      c03: ['qv400_k84v_0567', 'qv400_k67f_0566', 'qv400_k108c_0565', 'qv400_k67f_0564'],
    }),
    wiredFirst([3, 1], qv200CommonLayoutOne, qv200Other, {
      c04: ['qv400_k108c_0563', 'qv400_k68r_0562', 'qv400_k67r_0561', 'qv400_k110uk_0560', 'qv400_k68fiso_0559'],
    }),
    wiredFirst([4, 1], qv200CommonLayoutThree, qv200Other, { c05: ['qv400_k84v_0558'] }),
    { ...sameIds([0, 1], qv200CommonLayout, qv200OtherSleep, { c06: [at(557, 'qv300_k98_0535')] }), driver },
    sameIds([0, 1], qv200CommonLayout, qv200OtherSleep, { c06: [at(556, 'qv300_k87iso_0533')] }),
    { wired, layers: [4, 1], layout: qv200CommonLayoutThree, driver, models: { c07: ['qv400_k67g_0555'] } },
    { wired, layers: [1, 0], layout: quorcommonLayout2, models: { c08: [at(554, 'quor_k87_0179')] } },
  ],
)
