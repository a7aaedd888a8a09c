/*
 * Builds the device rows and the driver map for keyboards named after the lines qv200, qv300 and
 * qv400. Small factories fix the USB ids; each call adds layer counts, a menu, further settings
 * and the model names by company. `deviceList` then writes one row for each interface of a model,
 * the receiver's ahead of the cable's, in the order of the series. The factories here carry no
 * driver: a series gets one by being spread into a new object, and without it its models have rows
 * but no entry in the map.
 */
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
import { at, deviceList, MAKER, type ModelName, seriesOf, signedHalf } from './deviceList.ts'
import type { Driver } from './driver.ts'

/**
 * Serves both `older` and `newer`, so these ids alone do not tell which cable ids a model has. Two
 * series use it without a cable, and their models get just a receiver row there.
 */
const receiver = { vid: 0x25a7, pid: 0x2420 }
/**
 * Some series further down name these ids directly instead of calling `newerCable`. They have no
 * `otherSetting`, which the factories require as an argument.
 */
const wired = { vid: 0x3151, pid: 0x4003 }
/**
 * Differs from `wired` in the vendor id alone: 0x0461 against 0x3151, both with product id 0x4003.
 * Code that matches a device has to compare both numbers.
 */
const olderWired = { vid: 0x0461, pid: 0x4003 }
/** Keyboards of many makers report this one, receivers too. */
const shared = { vid: 0x05ac, pid: 0x024f }

/**
 * Lets the compiler reject a name with another line prefix or an unknown board. The order of the
 * parts matters at run time too: for a plain string, the id is read from the third part, so
 * `qv300_k82_0547` yields 547.
 */
type Name = ModelName<'qv200' | 'qv300' | 'qv400'>
/**
 * Two rows for each model. `qv300_k104_1364` becomes a receiver row with 0x25a7/0x2420 and id 1364
 * - 2147483648 = -2147482284, followed by a cable row with 0x0461/0x4003 and id 1364.
 */
const older = seriesOf<Name>({ receiver, wired: olderWired })
/**
 * Moving a series between `older` and `newer` changes nothing but the vendor id in its cable rows.
 */
const newer = seriesOf<Name>({ receiver, wired })
/**
 * Receiver and cable report the same USB ids here, so the two rows of a model differ only in `id`.
 * For `qv300_k104r_0468` they are -2147483180 for the receiver and 468 for the cable. Dropping the
 * sign bit would make the halves indistinguishable.
 */
const common = seriesOf<Name>({ receiver: shared, wired: shared })
/** One brand has USB ids of its own. */
const branded = seriesOf<Name>({ receiver: { vid: 0x117f, pid: 0x4003 }, wired: { vid: 0x117f, pid: 0x4002 } })
/**
 * Without a receiver there is one row for each entry. `qv300_k68jp_0420_dm` stands in the list
 * twice, once as a plain name and once through `at`, and so gets two cable rows with the ids 420
 * and 419.
 */
const olderCable = seriesOf<Name>({ wired: olderWired })
/**
 * Also covers a model whose halves have different ids: `qv300_k67_0469` has its cable row here
 * under 469, while the series before it gives the receiver row id 470, stored as -2147483178.
 */
const newerCable = seriesOf<Name>({ wired })
/**
 * One row for each model with the widely shared ids. They say little about the keyboard, so it is
 * the row's `id` that tells these models apart.
 */
const commonCable = seriesOf<Name>({ wired: shared })

/**
 * The map of drivers is keyed by name, not by id. A model listed again under a further id, such as
 * 1402 for `qv300_k84_0538`, therefore shares one entry, and a different driver in a later series
 * would replace the earlier one for both.
 */
const driver: Driver = { class: 'QV200Common' }
/**
 * Keeps the class of `driver` and adds the values for lights of one colour: nibble 0 for the
 * effects and for the music effects, and a pause of 1000 ms after a write. Used for the models
 * 1406 and 1407.
 */
const oneColour: Driver = { ...driver, singleColour: { colour: 0, music: 0, pause: 1000 } }

/**
 * What a series sets wins over the line's values and the defaults: one branded series takes usage
 * 2 and page 0xffff in place of 6 and 1. Where `layers` is absent, both counts are 0. `at` changes
 * the id but not the label, so id 501 is still shown as "K87ISO 0502". Company a33 has separate
 * receiver and cable series because just its receiver rows carry `otherSetting`; they alternate so
 * that the two rows of an id stay together. Keep `signedHalf`, since the default would give
 * receiver rows different ids.
 */
export const supportQV200Dev = deviceList<Name>({ featureReportByteLength: 65, receiverId: signedHalf }, [
  commonCable([4, 1], qv200CommonLayoutThree, qv200Other, { a01: ['qv300_k87_1374'] }),
  older([4, 1], qv200CommonLayoutThree, qv200Other, {
    a02: ['qv300_k104_1364', 'qv300_k68_1359', 'qv300_k84_1360', 'qv300_k98_1358', 'qv300_k61_1310'],
  }),
  {
    receiver,
    layers: [4, 1],
    layout: qv200CommonLayoutThree,
    otherSetting: qv200_24Other,
    models: { a03: ['qv300_k108_1300_24'] },
  },
  older([4, 1], qv200CommonLayoutThree, qv200Other, {
    a04: ['qv300_k82_0547', 'qv300_k87r_0546', 'qv300_k97_0545', 'qv300_k67_0544'],
    a05: ['qv300_k104r_0543', 'qv300_k84r_0542', 'qv300_k68iso_0541', 'qv300_k64_0540', 'qv300_k98r_0539'],
  }),
  {
    ...older([4, 1], qv200CommonLayoutOne, qv200Other, {
      a06: ['qv300_k84_0538', 'qv300_k68_0537', 'qv300_k87_0536', 'qv300_k98_0535', 'qv200_k104_0534'],
    }),
    driver,
  },
  older([4, 1], qv200CommonLayoutOne, qv200Other, {
    a07: ['qv300_k87iso_0533', 'qv300_k83_0532'],
    a08: ['qv200_k66_0530', 'qv200_k104iso_0531', 'qv200_k68r_0529'],
    a09: ['qv200_k63_0528', 'qv200_k82iso_0527', 'qv200_k108a_0526', 'qv200_k69s_0525'],
  }),
  older([4, 1], qv200CommonLayout, qv200Other, {
    a10: ['qv200_k87a_0524', 'qv200_k84b_0523', 'qv300_k68jp_0522'],
    a11: ['qv300_k108c_0521', 'qv300_k82r_0520', 'qv300_k68n_0519', 'qv300_k87_0518'],
  }),
  older([3, 1], qv200CommonLayout, qv200Other, {
    a12: ['qv300_k104_0517', 'qv300_k68_0516', 'qv300_k84_0515', 'qv300_k98_0514', 'qv300_k61_0513'],
  }),
  older([3, 1], qv200CommonLayoutFour, qv200Other, {
    a13: ['qv300_k108_0512', 'qv300_k82_0511', 'qv300_k87r_0510', 'qv300_k97_0509'],
  }),
  older([3, 1], qv200CloseCommonLayoutThree, qv200Other, {
    a14: ['qv300_k67_0508', 'qv300_k104r_0507', 'qv300_k84r_0506'],
  }),
  newer([3, 1], qv200CloseCommonLayoutThree, qv200Other, { a15: ['qv300_k68iso_0505'] }),
  newer([3, 1], qv200NoRGBCommonLayoutThree, qv200Other, {
    a16: ['qv300_k64_0504_single', 'qv300_k98r_0503_single'],
  }),
  newer([3, 1], qv200VerticalLayout, qv200Other, {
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
  }),
  newer([4, 2], qv200VerticalLayout, qv200Other, {
    a21: ['qv300_k68jp_0484', 'qv300_k108c_0483', 'qv300_k82r_0482'],
    a22: ['qv300_k68n_0481', 'qv300_k87_0480', 'qv300_k104_0479', 'qv300_k68_0478'],
    a23: ['qv300_k84_0477', 'qv300_k98_0476', 'qv300_k61_0475', 'qv300_k108_0474'],
    a24: ['qv300_k82_0473', 'qv300_k87r_0472', 'qv300_k97_0471'],
  }),
  {
    receiver,
    layers: [4, 2],
    layout: qv200VerticalLayout,
    otherSetting: qv200Other,
    models: { a24: [at(470, 'qv300_k67_0469')] },
  },
  newerCable([4, 2], qv200VerticalLayout, qv200Other, { a24: ['qv300_k67_0469'] }),
  common([4, 2], qv200VerticalLayout, qv200Other, {
    a25: ['qv300_k104r_0468', 'qv300_k84r_0467', 'qv300_k68iso_0466', 'qv300_k64_0465', 'qv300_k98r_0464'],
  }),
  common([4, 2], qv200PlainLayoutThree, qv200Other, {
    a26: ['qv300_k87iso_0463', 'qv300_k83_0462', 'qv300_k66_0461'],
  }),
  common([4, 2], qv200PlainNoRGBLayoutThree, qv200Other, {
    a27: ['qv300_k104iso_0460_single', 'qv300_k68r_0459_single'],
  }),
  common([4, 2], qv200PlainNoRGBLayout, qv200Other, { a28: ['qv300_k63_0458_single', 'qv300_k82iso_0457_single'] }),
  common([4, 2], qv200PlainNoRGBLayoutTwo, qv200Other, { a29: ['qv300_k108a_0456_single'] }),
  common([4, 2], qv200CommonLayoutThree, qv200Other, {
    a30: [
      'qv300_k69s_0455',
      'qv300_k87a_0454',
      'qv300_k84b_0453',
      'qv300_k68jp_0452',
      'qv300_k108c_0451',
      'qv300_k82r_0450',
    ],
  }),
  common([4, 2], qv200CommonLayoutOne, qv200Other, {
    a31: ['qv300_k68n_0449', 'qv300_k87_0448', 'qv300_k104_0447', 'qv300_k68_0446', 'qv300_k84_0445', 'qv300_k98_0444'],
  }),
  common([0, 1], qv200CommonLayoutOne, qv200Other, { a32: ['qv300_k61_0443', 'qv300_k108_0442', 'qv300_k82_0441'] }),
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
  common([0, 1], qv200CommonLayoutOne, qv200Other8, {
    a34: ['qv300_k97_0438', 'qv300_k67_0437'],
    a35: ['qv300_k104r_0436'],
  }),
  common([0, 1], qv200CommonLayoutOne, qv200LEDOther, { a36: ['qv300_k84r_0435'] }),
  common([0, 1], qv200CommonLayoutThree, qv200OtherSleep, { a37: ['qv300_k68iso_0434'] }),
  common([0, 1], qv200CommonLayoutThree, qv200_24Other, { a38: ['qv300_k64_0433_24'] }),
  branded([0, 1], qv200CommonLayoutOne, qv200_24Other, { a39: ['qv300_k98r_0432_24'] }),
  branded([0, 1], qv200NineteenLayout, qv200_24Other, { a40: ['qv300_k87iso_0431_24'] }),
  branded([0, 1], qv200TenLayoutThree, qv200_24Other, { a41: ['qv300_k83_0430_24'] }),
  {
    ...branded([0, 1], qv200CommonLayout, qv200_24Other, { a42: ['qv300_k66_0429_24'] }),
    usage: 2,
    usagePage: 0xffff,
  },
  {
    receiver: { vid: 0x0738, pid: 0xbc11 },
    wired: { vid: 0x0738, pid: 0x0a12 },
    layers: [8, 1],
    otherSetting: qv200_24Other,
    models: { a43: ['qv300_k104iso_0428_24_noled'] },
  },
  commonCable([4, 1], qv200CommonLayoutThree, qv200Other, { a44: ['qv300_k68r_0427'] }),
  commonCable([4, 1], qv200CommonLayoutThree, qv200_BTOther, { a45: ['qv300_k63_0426_bt'] }),
  commonCable([4, 1], qv200CommonLayoutThree, qv200OtherDm, {
    a46: [
      'qv300_k82iso_0425_dm',
      'qv300_k108a_0424_dm',
      'qv300_k69s_0423_dm',
      'qv300_k87a_0422_dm',
      'qv300_k84b_0421_dm',
    ],
  }),
  olderCable([4, 1], qv200CommonLayoutThree, qv200OtherDm, {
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
  }),
  olderCable([3, 1], qv200CommonLayoutThree, qv200OtherDm, {
    a49: ['qv300_k61_0408_dm', 'qv300_k108_0407_dm', 'qv300_k82_0406_dm', 'qv300_k87r_0405_dm', 'qv300_k97_0404_dm'],
  }),
  newerCable([3, 1], qv200CommonLayoutThree, qv200OtherDm, { a50: ['qv300_k67_0403_dm'] }),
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
    ...newer([4, 1], qv200CommonLayoutThree, qv200Other, {
      [MAKER]: [
        at(1400, 'qv200_k104_0534'),
        at(1402, 'qv300_k84_0538'),
        at(1403, 'qv300_k68_0537'),
        at(1404, 'qv300_k87_0536'),
        at(1405, 'qv300_k98_0535'),
      ],
    }),
    driver,
  },
  { ...newer([4, 1], qv200CommonLayoutThree, qv200LEDOtherH9, { [MAKER]: ['qv200_k87r_1401'] }), driver },
  {
    ...newer([4, 1], qv200NoRGBCommonLayoutThree, qv200Other, {
      [MAKER]: ['qv300_k84_1406_single', 'qv300_k87_1407_single'],
    }),
    driver: oneColour,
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
        at(1408, 'qv400_k84v_0567'),
        at(1409, 'qv400_k67f_0566'),
        at(1410, 'qv400_k108c_0565'),
        at(1411, 'qv400_k67f_0564'),
        at(1412, 'qv400_k108c_0563'),
        at(1413, 'qv400_k68r_0562'),
        at(1414, 'qv400_k67r_0561'),
        at(1415, 'qv400_k110uk_0560'),
        at(1416, 'qv400_k68fiso_0559'),
        at(1417, 'qv400_k84v_0558'),
        at(1418, 'qv400_k67g_0555'),
      ],
    },
  },
])
