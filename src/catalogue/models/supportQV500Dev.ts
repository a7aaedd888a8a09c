/*
 * Builds the rows and the driver map for the qv500 and qv3121 keyboards. The series come from
 * factories that already carry the common driver, or are written out where a model lacks a
 * receiver, a menu or further settings. Models of another class spread a factory's result and then
 * replace `driver`. `deviceList` reads the ids from the names and writes the receiver row ahead of
 * the cable row, keeping the order of the series.
 */
import { quorFormalNewMusicLayout } from '../lightLayout/quorModelLayout.ts'
import {
  qv200CloseCommonLayoutThree,
  qv200CommonLayoutOne,
  qv200CommonLayoutThree,
  qv200CommonLayoutUserThree,
  qv200NoRGBCommonLayoutThree,
} from '../lightLayout/qv200CommonLayout.ts'
import { qv200UserLayout, qv200UserLayoutOne, qv200VerticalLayout } from '../lightLayout/qv200ModelLayout.ts'
import { qv200Other, qv200OtherAuto, qv200OtherAutoDm, qv200OtherSleep } from '../otherSetting/qv200Other.ts'
import {
  qv200LEDOtherH7,
  qv200LEDOtherH80,
  qv200LEDOtherH96DateAndInf,
  qv200LEDOtherH96NoWeather,
  qv200LEDOtherH115,
  qv200LEDOtherH128NoWeather,
  qv200LEDOtherH135,
  qv200LEDOtherH135Date,
  qv200LEDOtherH135Hall,
  qv200LEDOtherH240NoInfo,
  qv200SleepAutoH80,
  qv200SleepH80,
} from '../otherSetting/qv200RgbOther.ts'
import { deviceList, MAKER, seriesOf } from './deviceList.ts'
import { dotScreen, driver, noRgb, pair, type Qv500Name, receiver, tirk, wired } from './qv500Line.ts'
import { qv500MakerSeries } from './qv500MakerSeries.ts'

/**
 * Cable ids of the `firstPair` models, and also of one series without a receiver, whose models get
 * a single row each.
 */
const firstWired = { vid: 0x3151, pid: 0x4010 }
/**
 * Shares receiver and driver with `pair`; only the cable's product id differs, 0x4010 against
 * 0x4015. The receiver rows of both factories thus have the same USB ids and are told apart by
 * `id`.
 */
const firstPair = seriesOf<Qv500Name>({ receiver, wired: firstWired, driver })

/**
 * No `receiverId` is given, so receiver halves get the negated form, unlike in the qv200 and qv400
 * lists: 1262 becomes -(2147483648 + 1262) = -2147484910. In the spread series `driver` has to
 * follow the spread, or the factory's own driver would win. For `qv500_k68_1221` receiver and
 * cable share one pair of USB ids, which still yields two rows. The spread at the end puts the
 * rows of `qv500MakerSeries` after the ones listed here.
 */
export const supportQV500Dev = deviceList<Qv500Name>({ usage: 2, usagePage: 0xffff, featureReportByteLength: 65 }, [
  pair([8, 1], qv200CloseCommonLayoutThree, qv200LEDOtherH135Hall, { b01: ['qv500_k84r_2487'] }),
  pair([8, 1], qv200CloseCommonLayoutThree, qv200OtherSleep, { b01: ['qv500_k68_1262'] }),
  pair([8, 1], qv200CloseCommonLayoutThree, qv200SleepH80, { b02: ['qv500_k98r_1261'] }),
  pair([8, 1], qv200CloseCommonLayoutThree, qv200SleepAutoH80, { b02: ['qv500_k87r_1260'] }),
  pair([4, 1], qv200CloseCommonLayoutThree, qv200OtherAuto, {
    b03: ['qv500_k82r_1259', 'qv500_k104_1258', 'qv500_k84_1257', 'qv500_k97_1256'],
  }),
  pair([4, 1], qv200CommonLayoutThree, qv200OtherAuto, { b04: ['qv500_k68r_1255', 'qv500_k83_1254'] }),
  {
    ...pair([4, 1], qv200CommonLayoutThree, qv200OtherAuto, {
      b04: ['qv500_k67_1253', 'qv500_k82iso_1252', 'qv500_k98_1251'],
    }),
    usagePage: 0xfffff,
  },
  pair([4, 1], qv200CommonLayoutThree, qv200OtherAuto, {
    b05: ['qv3121_k69s_1249', 'qv3121_k82_1250', 'qv3121_k87_1248', 'qv3121_k61_1247'],
  }),
  pair([3, 1], qv200CommonLayoutThree, qv200OtherAuto, {
    b06: ['qv3121_k108_1246', 'qv3121_k84b_1245', 'qv3121_k66_1244', 'qv3121_k84r_1243', 'qv3121_k68_1242'],
  }),
  { ...pair([3, 1], qv200NoRGBCommonLayoutThree, qv200OtherAuto, { b06: ['qv3121_k98r_1241'] }), driver: noRgb },
  {
    ...pair([3, 1], qv200VerticalLayout, qv200OtherAuto, {
      b07: ['qv3121_k87r_1239', 'qv3121_k82r_1240', 'qv3121_k104_1238'],
    }),
    driver: tirk,
  },
  { ...pair([3, 1], qv200VerticalLayout, qv200Other, { b08: ['qv500_k84_1237', 'qv500_k97_1236'] }), driver: tirk },
  pair([3, 1], qv200UserLayout, qv200Other, { b08: ['qv500_k68r_1235'] }),
  pair([3, 1], qv200CommonLayoutUserThree, qv200Other, { b09: ['qv500_k83_1234'] }),
  pair([3, 1], qv200CommonLayoutUserThree, qv200LEDOtherH96NoWeather, { b10: ['qv500_k67_1233'] }),
  pair([0, 1], qv200CommonLayoutUserThree, qv200LEDOtherH96NoWeather, { b10: ['qv500_k82iso_1232', 'qv500_k98_1231'] }),
  pair([0, 1], qv200CommonLayoutThree, qv200OtherAutoDm, { b11: ['qv500_k69s_1230'] }),
  pair([0, 1], qv200CommonLayoutThree, qv200LEDOtherH135, { b12: ['qv500_k82_1229'] }),
  pair([0, 1], qv200CommonLayoutOne, qv200LEDOtherH135, { b12: ['qv500_k87_1228'] }),
  { ...pair([0, 1], qv200CommonLayoutOne, qv200LEDOtherH7, { b13: ['qv500_k98d_1227'] }), driver: dotScreen },
  firstPair([4, 2], qv200UserLayoutOne, qv200LEDOtherH135Date, { b14: ['qv500_k61_1226'] }),
  firstPair([4, 2], qv200UserLayoutOne, qv200LEDOtherH240NoInfo, { b14: ['qv500_k108_1225'] }),
  firstPair([4, 2], quorFormalNewMusicLayout, qv200LEDOtherH128NoWeather, { b15: ['qv500_k84b_1224'] }),
  firstPair([4, 2], qv200CommonLayoutOne, qv200LEDOtherH115, { b16: ['qv500_k66_1223'] }),
  firstPair([4, 2], qv200CommonLayoutOne, qv200LEDOtherH80, { b16: ['qv500_k84r_1222'] }),
  {
    receiver: wired,
    wired,
    layers: [3, 0],
    layout: qv200CommonLayoutOne,
    otherSetting: qv200LEDOtherH96DateAndInf,
    driver,
    models: { b17: ['qv500_k68_1221'] },
  },
  { wired, layers: [8, 1], layout: qv200NoRGBCommonLayoutThree, driver: noRgb, models: { b18: ['qv500_k98r_1220'] } },
  { wired: { vid: 0x3151, pid: 0x4018 }, layers: [3, 0], driver, models: { b18: ['qv500_k87r_1219'] } },
  {
    wired: firstWired,
    layers: [4, 1],
    layout: qv200CommonLayoutThree,
    otherSetting: qv200OtherAutoDm,
    driver,
    models: { b19: ['qv500_k82r_1218', 'qv500_k104_1217', 'qv500_k84_1216'] },
  },
  pair([4, 1], qv200CommonLayoutThree, qv200OtherAuto, { [MAKER]: ['qv500_k97_1215'] }),
  ...qv500MakerSeries,
])
