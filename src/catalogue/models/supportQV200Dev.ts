import { ledCommonLayout } from '../lightLayout/ledLayout/ledLayout.ts'
import {
  qv200CloseCommonLayoutThree,
  qv200CommonLayout,
  qv200CommonLayoutFour,
  qv200CommonLayoutOne,
  qv200CommonLayoutThree,
  qv200NoRGBCommonLayoutThree,
} from '../lightLayout/qv200CommonLayout.ts'
import {
  qv200NineteenLayout,
  qv200PlainLayoutThree,
  qv200PlainNoRGBLayout,
  qv200PlainNoRGBLayoutThree,
  qv200PlainNoRGBLayoutTwo,
  qv200TenLayoutThree,
  qv200VerticalLayout,
} from '../lightLayout/qv200ModelLayout.ts'
import {
  qv200_24Other,
  qv200_BTOther,
  qv200LEDOther,
  qv200LEDOtherH9,
  qv200Other,
  qv200Other8,
  qv200OtherDm,
  qv200OtherSleep,
} from '../otherSetting/qv200Other.ts'
import { at, deviceList, MAKER, type ModelName, signedHalf } from './deviceList.ts'
import type { Driver } from './driver.ts'

const receiver = { vid: 0x25a7, pid: 0x2420 }
const wired = { vid: 0x3151, pid: 0x4003 }
const olderWired = { vid: 0x0461, pid: 0x4003 }
/** Keyboards of many makers report this one, receivers too. */
const shared = { vid: 0x05ac, pid: 0x024f }

const older = { receiver, wired: olderWired, otherSetting: qv200Other }
const newer = { receiver, wired, otherSetting: qv200Other }
const common = { receiver: shared, wired: shared, otherSetting: qv200Other }

const driver: Driver = { class: 'QV200Common' }
const oneColour: Driver = {
  ...driver,
  members: { DAZZLE: 0, NORMAL: 0 },
  singleColour: { colour: 0, music: 0, pause: 1000 },
}

export const supportQV200Dev = deviceList<ModelName<'qv200' | 'qv300' | 'qv400'>>(
  { featureReportByteLength: 65, receiverId: signedHalf },
  [
    {
      wired: shared,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200Other,
      models: { a01: ['qv300_k87_1374'] },
    },
    {
      ...older,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      models: { a02: ['qv300_k104_1364', 'qv300_k68_1359', 'qv300_k84_1360', 'qv300_k98_1358', 'qv300_k61_1310'] },
    },
    {
      receiver,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200_24Other,
      models: { a03: ['qv300_k108_1300_24'] },
    },
    {
      ...older,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      models: {
        a04: ['qv300_k82_0547', 'qv300_k87r_0546', 'qv300_k97_0545', 'qv300_k67_0544'],
        a05: ['qv300_k104r_0543', 'qv300_k84r_0542', 'qv300_k68iso_0541', 'qv300_k64_0540', 'qv300_k98r_0539'],
      },
    },
    {
      ...older,
      layers: [4, 1],
      layout: qv200CommonLayoutOne,
      driver,
      models: { a06: ['qv300_k84_0538', 'qv300_k68_0537', 'qv300_k87_0536', 'qv300_k98_0535', 'qv200_k104_0534'] },
    },
    {
      ...older,
      layers: [4, 1],
      layout: qv200CommonLayoutOne,
      models: {
        a07: ['qv300_k87iso_0533', 'qv300_k83_0532'],
        a08: ['qv200_k66_0530', 'qv200_k104iso_0531', 'qv200_k68r_0529'],
        a09: ['qv200_k63_0528', 'qv200_k82iso_0527', 'qv200_k108a_0526', 'qv200_k69s_0525'],
      },
    },
    {
      ...older,
      layers: [4, 1],
      layout: qv200CommonLayout,
      models: {
        a10: ['qv200_k87a_0524', 'qv200_k84b_0523', 'qv300_k68jp_0522'],
        a11: ['qv300_k108c_0521', 'qv300_k82r_0520', 'qv300_k68n_0519', 'qv300_k87_0518'],
      },
    },
    {
      ...older,
      layers: [3, 1],
      layout: qv200CommonLayout,
      models: { a12: ['qv300_k104_0517', 'qv300_k68_0516', 'qv300_k84_0515', 'qv300_k98_0514', 'qv300_k61_0513'] },
    },
    {
      ...older,
      layers: [3, 1],
      layout: qv200CommonLayoutFour,
      models: { a13: ['qv300_k108_0512', 'qv300_k82_0511', 'qv300_k87r_0510', 'qv300_k97_0509'] },
    },
    {
      ...older,
      layers: [3, 1],
      layout: qv200CloseCommonLayoutThree,
      models: { a14: ['qv300_k67_0508', 'qv300_k104r_0507', 'qv300_k84r_0506'] },
    },
    { ...newer, layers: [3, 1], layout: qv200CloseCommonLayoutThree, models: { a15: ['qv300_k68iso_0505'] } },
    {
      ...newer,
      layers: [3, 1],
      layout: qv200NoRGBCommonLayoutThree,
      models: { a16: ['qv300_k64_0504_single', 'qv300_k98r_0503_single'] },
    },
    {
      ...newer,
      layers: [3, 1],
      layout: qv200VerticalLayout,
      models: {
        a17: ['qv300_k87iso_0502', at(501, 'qv300_k87iso_0502'), 'qv300_k83_0500', at(499, 'qv300_k83_0500')],
        a18: [
          'qv300_k66_0498',
          at(497, 'qv300_k66_0498'),
          'qv300_k104iso_0496',
          at(495, 'qv300_k104iso_0496'),
          at(494, 'qv300_k104iso_0496'),
        ],
        a19: ['qv300_k68r_0493', at(492, 'qv300_k68r_0493'), at(491, 'qv300_k68r_0493'), 'qv300_k63_0490'],
        a20: ['qv300_k82iso_0489', 'qv300_k108a_0488', 'qv300_k69s_0487', 'qv300_k87a_0486', 'qv300_k84b_0485'],
      },
    },
    {
      ...newer,
      layers: [4, 2],
      layout: qv200VerticalLayout,
      models: {
        a21: ['qv300_k68jp_0484', 'qv300_k108c_0483', 'qv300_k82r_0482'],
        a22: ['qv300_k68n_0481', 'qv300_k87_0480', 'qv300_k104_0479', 'qv300_k68_0478'],
        a23: ['qv300_k84_0477', 'qv300_k98_0476', 'qv300_k61_0475', 'qv300_k108_0474'],
        a24: ['qv300_k82_0473', 'qv300_k87r_0472', 'qv300_k97_0471'],
      },
    },
    {
      receiver,
      layers: [4, 2],
      layout: qv200VerticalLayout,
      otherSetting: qv200Other,
      models: { a24: [at(470, 'qv300_k67_0469')] },
    },
    {
      wired,
      layers: [4, 2],
      layout: qv200VerticalLayout,
      otherSetting: qv200Other,
      models: { a24: ['qv300_k67_0469'] },
    },
    {
      ...common,
      layers: [4, 2],
      layout: qv200VerticalLayout,
      models: {
        a25: ['qv300_k104r_0468', 'qv300_k84r_0467', 'qv300_k68iso_0466', 'qv300_k64_0465', 'qv300_k98r_0464'],
      },
    },
    {
      ...common,
      layers: [4, 2],
      layout: qv200PlainLayoutThree,
      models: { a26: ['qv300_k87iso_0463', 'qv300_k83_0462', 'qv300_k66_0461'] },
    },
    {
      ...common,
      layers: [4, 2],
      layout: qv200PlainNoRGBLayoutThree,
      models: { a27: ['qv300_k104iso_0460_single', 'qv300_k68r_0459_single'] },
    },
    {
      ...common,
      layers: [4, 2],
      layout: qv200PlainNoRGBLayout,
      models: { a28: ['qv300_k63_0458_single', 'qv300_k82iso_0457_single'] },
    },
    { ...common, layers: [4, 2], layout: qv200PlainNoRGBLayoutTwo, models: { a29: ['qv300_k108a_0456_single'] } },
    {
      ...common,
      layers: [4, 2],
      layout: qv200CommonLayoutThree,
      models: {
        a30: [
          'qv300_k69s_0455',
          'qv300_k87a_0454',
          'qv300_k84b_0453',
          'qv300_k68jp_0452',
          'qv300_k108c_0451',
          'qv300_k82r_0450',
        ],
      },
    },
    {
      ...common,
      layers: [4, 2],
      layout: qv200CommonLayoutOne,
      models: {
        a31: [
          'qv300_k68n_0449',
          'qv300_k87_0448',
          'qv300_k104_0447',
          'qv300_k68_0446',
          'qv300_k84_0445',
          'qv300_k98_0444',
        ],
      },
    },
    {
      ...common,
      layers: [0, 1],
      layout: qv200CommonLayoutOne,
      models: { a32: ['qv300_k61_0443', 'qv300_k108_0442', 'qv300_k82_0441'] },
    },
    {
      receiver: shared,
      layers: [0, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200Other,
      models: { a33: ['qv300_k87r_0440'] },
    },
    { wired: shared, layers: [0, 1], layout: qv200CommonLayoutThree, models: { a33: ['qv300_k87r_0440'] } },
    {
      receiver: shared,
      layers: [0, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200Other,
      models: { a33: [at(439, 'qv300_k87r_0440')] },
    },
    { wired: shared, layers: [0, 1], layout: qv200CommonLayoutThree, models: { a33: [at(439, 'qv300_k87r_0440')] } },
    {
      receiver: shared,
      wired: shared,
      layers: [0, 1],
      layout: qv200CommonLayoutOne,
      otherSetting: qv200Other8,
      models: { a34: ['qv300_k97_0438', 'qv300_k67_0437'], a35: ['qv300_k104r_0436'] },
    },
    {
      receiver: shared,
      wired: shared,
      layers: [0, 1],
      layout: qv200CommonLayoutOne,
      otherSetting: qv200LEDOther,
      models: { a36: ['qv300_k84r_0435'] },
    },
    {
      receiver: shared,
      wired: shared,
      layers: [0, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200OtherSleep,
      models: { a37: ['qv300_k68iso_0434'] },
    },
    {
      receiver: shared,
      wired: shared,
      layers: [0, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200_24Other,
      models: { a38: ['qv300_k64_0433_24'] },
    },
    {
      receiver: { vid: 0x117f, pid: 0x4003 },
      wired: { vid: 0x117f, pid: 0x4002 },
      layers: [0, 1],
      layout: qv200CommonLayoutOne,
      otherSetting: qv200_24Other,
      models: { a39: ['qv300_k98r_0432_24'] },
    },
    {
      receiver: { vid: 0x117f, pid: 0x4003 },
      wired: { vid: 0x117f, pid: 0x4002 },
      layers: [0, 1],
      layout: qv200NineteenLayout,
      otherSetting: qv200_24Other,
      models: { a40: ['qv300_k87iso_0431_24'] },
    },
    {
      receiver: { vid: 0x117f, pid: 0x4003 },
      wired: { vid: 0x117f, pid: 0x4002 },
      layers: [0, 1],
      layout: qv200TenLayoutThree,
      otherSetting: qv200_24Other,
      models: { a41: ['qv300_k83_0430_24'] },
    },
    {
      receiver: { vid: 0x117f, pid: 0x4003 },
      wired: { vid: 0x117f, pid: 0x4002 },
      layers: [0, 1],
      layout: qv200CommonLayout,
      otherSetting: qv200_24Other,
      usage: 2,
      usagePage: 0xffff,
      models: { a42: ['qv300_k66_0429_24'] },
    },
    {
      receiver: { vid: 0x0738, pid: 0xbc11 },
      wired: { vid: 0x0738, pid: 0x0a12 },
      layers: [8, 1],
      otherSetting: qv200_24Other,
      models: { a43: ['qv300_k104iso_0428_24_noled'] },
    },
    {
      wired: shared,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200Other,
      models: { a44: ['qv300_k68r_0427'] },
    },
    {
      wired: shared,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200_BTOther,
      models: { a45: ['qv300_k63_0426_bt'] },
    },
    {
      wired: shared,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200OtherDm,
      models: {
        a46: [
          'qv300_k82iso_0425_dm',
          'qv300_k108a_0424_dm',
          'qv300_k69s_0423_dm',
          'qv300_k87a_0422_dm',
          'qv300_k84b_0421_dm',
        ],
      },
    },
    {
      wired: olderWired,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200OtherDm,
      models: {
        a47: [
          'qv300_k68jp_0420_dm',
          at(419, 'qv300_k68jp_0420_dm'),
          'qv300_k108c_0418_dm',
          at(417, 'qv300_k108c_0418_dm'),
          'qv300_k82r_0416_dm',
          at(415, 'qv300_k82r_0416_dm'),
        ],
        a48: [
          'qv300_k68n_0414_dm',
          'qv300_k87_0413_dm',
          'qv300_k104_0412_dm',
          'qv300_k68_0411_dm',
          'qv300_k84_0410_dm',
          'qv300_k98_0409_dm',
        ],
      },
    },
    {
      wired: olderWired,
      layers: [3, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200OtherDm,
      models: {
        a49: [
          'qv300_k61_0408_dm',
          'qv300_k108_0407_dm',
          'qv300_k82_0406_dm',
          'qv300_k87r_0405_dm',
          'qv300_k97_0404_dm',
        ],
      },
    },
    {
      wired,
      layers: [3, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200OtherDm,
      models: { a50: ['qv300_k67_0403_dm'] },
    },
    {
      wired,
      layers: [3, 1],
      layout: qv200CommonLayoutThree,
      models: {
        a51: ['qv300_k104r_0402_dm', 'qv300_k84r_0401_dm', 'qv300_k68iso_0400_dm'],
        a52: ['qv300_k64_0399_dm', 'qv300_k98r_0398_dm', 'qv300_k87iso_0397_dm', 'qv300_k83_0396_dm'],
        a53: ['qv300_k66_0395_dm', 'qv300_k104iso_0394_dm', 'qv300_k68r_0393_dm', 'qv300_k63_0392_dm'],
        a54: ['qv300_k82iso_0391_dm', 'qv300_k108a_0390_dm', 'qv300_k69s_0389_dm', 'qv300_k87a_0388_dm'],
      },
    },
    {
      receiver: { vid: 0x0738, pid: 0xbc11 },
      wired: { vid: 0x0738, pid: 0x0a12 },
      otherSetting: qv200_24Other,
      models: { a55: ['qv300_k84b_0387_24_noled'] },
    },
    { wired, layers: [0, 1], layout: qv200CommonLayoutThree, models: { a56: ['qv300_k68jp_0386_dm'] } },
    {
      ...newer,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      driver,
      models: {
        [MAKER]: [
          at(1400, 'qv200_k104_0534'),
          at(1402, 'qv300_k84_0538'),
          at(1403, 'qv300_k68_0537'),
          at(1404, 'qv300_k87_0536'),
          at(1405, 'qv300_k98_0535'),
        ],
      },
    },
    {
      receiver,
      wired,
      layers: [4, 1],
      layout: qv200CommonLayoutThree,
      otherSetting: qv200LEDOtherH9,
      driver,
      models: { [MAKER]: ['qv200_k87r_1401'] },
    },
    {
      ...newer,
      layers: [4, 1],
      layout: qv200NoRGBCommonLayoutThree,
      driver: oneColour,
      models: { [MAKER]: ['qv300_k84_1406_single', 'qv300_k87_1407_single'] },
    },
    {
      receiver: { vid: 0x25a7, pid: 0x2422 },
      wired: { vid: 0x3151, pid: 0x4007 },
      usage: 2,
      usagePage: 0xffff,
      layers: [3, 1],
      layout: qv200CommonLayoutOne,
      logoLayout: ledCommonLayout,
      otherSetting: qv200Other,
      driver,
      models: {
        [MAKER]: [
          at(1408, 'qv400_k82_0567'),
          at(1409, 'qv400_k67_0566'),
          at(1410, 'qv400_k83_0565'),
          at(1411, 'qv400_k66_0564'),
          at(1412, 'qv400_k97_0563'),
          at(1413, 'qv400_k68r_0562'),
          at(1414, 'qv400_k69s_0561'),
          at(1415, 'qv400_k108_0560'),
          at(1416, 'qv400_k68jp_0559'),
          at(1417, 'qv400_k82_0558'),
          at(1418, 'qv400_k68n_0555'),
        ],
      },
    },
  ],
)
