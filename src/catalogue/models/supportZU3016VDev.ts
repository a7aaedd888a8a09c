/*
 * Lists the zu3016v keyboards with their connections, layers, menus, options and drivers. An entry
 * with both a receiver and a wired identity yields two rows for a model, one per connection; an
 * entry with wired alone yields one.
 */
import {
  qv200CommonLayoutOne,
  qv200NoRGBCommonLayoutThree,
  qv200NoRGBEightLayoutThree,
} from '../lightLayout/qv200CommonLayout.ts'
import { qv200PlainNoRGBEightLayout, qv200WhiteLayoutOne } from '../lightLayout/qv200ModelLayout.ts'
import { qv200Other, qv200OtherAuto } from '../otherSetting/qv200Other.ts'
import { at, deviceList, MAKER, type ModelName, seriesOf } from './deviceList.ts'
import type { Driver } from './driver.ts'

const receiver = { vid: 0x3151, pid: 0x4021 }
const wired = { vid: 0x3151, pid: 0x4022 }
/**
 * Drivers are looked up by device name, not by row. 'zu3016v_k97a_0990' stands in three entries
 * and therefore needs the same driver in each, as the last one listed would win for all.
 */
const driver: Driver = { class: 'QV500Common' }
const wide: Driver = { class: 'QV500Wide' }
const oneColour: Driver = { class: 'ZU3016V_SINGLE_SOC' }

type Name = ModelName<'zu3016v'>
/**
 * Binds what the one-colour entries have in common, leaving layers, menu, options and models to
 * each call.
 */
const single = seriesOf<Name>({ receiver, wired, driver: oneColour })

/**
 * Usage and report length stand here once, as no entry sets its own. Twelve ids make 20 rows:
 * eight also have a receiver, while 9999, -13, -14 and -17 are wired alone.
 */
export const supportZU3016VDev = deviceList<Name>({ usage: 2, usagePage: 0xffff, featureReportByteLength: 65 }, [
  single([3, 1], qv200NoRGBCommonLayoutThree, qv200Other, { d01: ['zu3016v_k98_1201'] }),
  single([3, 1], qv200NoRGBCommonLayoutThree, qv200OtherAuto, {
    d01: ['zu3016v_k84_1200'],
    [MAKER]: ['zu3016v_k61_1199'],
  }),
  single([3, 1], qv200NoRGBEightLayoutThree, qv200OtherAuto, { d03: ['zu3016v_k98r_1198'] }),
  single([4, 2], qv200PlainNoRGBEightLayout, qv200OtherAuto, { d02: ['zu3016v_k67_1197', 'zu3016v_k82_1196'] }),
  {
    receiver,
    wired: { vid: 0x3151, pid: 0x401b },
    layers: [0, 1],
    otherSetting: qv200OtherAuto,
    driver: wide,
    models: { [MAKER]: ['zu3016v_widefull_1195'] },
  },
  {
    receiver,
    wired: { vid: 0x3151, pid: 0x401e },
    layers: [3, 1],
    otherSetting: qv200OtherAuto,
    driver,
    models: { d04: ['zu3016v_k97a_0990'] },
  },
  {
    wired,
    layers: [3, 1],
    layout: qv200WhiteLayoutOne,
    otherSetting: qv200OtherAuto,
    driver: { class: 'ZU3016V_OPTIONLESS' },
    models: { d05: ['zu3016v_k97a_9999'] },
  },
  { wired: { vid: 0x3151, pid: 0x401e }, layers: [3, 1], driver, models: { d04: [at(-13, 'zu3016v_k97a_0990')] } },
  {
    wired,
    layers: [3, 1],
    layout: qv200CommonLayoutOne,
    otherSetting: qv200OtherAuto,
    driver,
    models: { d04: [at(-14, 'zu3016v_k97a_0990')] },
  },
  {
    wired: { vid: 0x3151, pid: 0x401b },
    layers: [0, 1],
    otherSetting: qv200OtherAuto,
    driver: wide,
    models: { d03: [at(-17, 'zu3016v_widefull_1195')] },
  },
])
