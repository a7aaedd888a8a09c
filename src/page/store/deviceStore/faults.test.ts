import { vi } from 'vitest'
import { macro } from '../../../../test/support/devices.ts'
import { describeFaults, type Operation, type Row } from '../../../../test/support/faultTable.ts'
import { type ConfigValue, type LightSetting, MouseKey } from '../../../contract/profile.ts'
import type { DeviceStore } from './deviceStore.ts'

vi.mock('../../unitys/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const A = 4
const combo = (original: number, round: number): ConfigValue => ({
  type: 'combo',
  original,
  skey: 'none',
  key: 5 + (round % 30),
  key2: 0,
})
const light = (round: number): LightSetting => ({
  type: round % 2 ? 'LightAlwaysOn' : 'LightBreath',
  value: 1 + (round % 3),
  speed: 2,
  rgb: 0x102030,
})
const picture = ({ currentLightPic = [] }: DeviceStore, round: number) =>
  currentLightPic.map((key, at) => ({ ...key, rgb: (at + round) % 3 ? 0 : 1 + round }))
const levels = (round: number) => Array.from({ length: 8 }, (_, at) => 400 + 100 * (at + (round % 20)))

const wholeLayer: Operation = (store, round) => store.setKeyConfig(combo(A, round))
const profile: Operation = (store, round) => {
  const { currentConfig, currentDev } = store
  const own =
    currentDev?.type === 'mouse'
      ? { value: [combo(MouseKey.Middle, round)], dpi: levels(round) }
      : { value: [combo(A, round)], lightPic: picture(store, round) }
  return store.setCurrentConfig({ ...currentConfig, localId: undefined, reportRate: round % 2 ? 500 : 250, ...own })
}

const OPERATIONS = {
  'a whole layer': wholeLayer,
  'a macro in a whole layer': (store, round) => store.setKeyConfig(macro(A, 5 + (round % 30))),
  'a single key': (store, round) => store.setKeyConfigSimple(combo(A, round)),
  'a button': (store, round) => store.setKeyConfigSimple(combo(MouseKey.Middle, round)),
  'the light': (store, round) => store.setLightSetting(light(round)),
  'the side light': (store, round) => store.setSLEDParam(light(round)),
  'a picture': (store, round) => store.setLightPic(picture(store, round)),
  'the colour of a key': (store, round) => store.setLightPicSimple({ hid: A, rgb: round }, 0),
  'the screen effect': (store) => store.setOledEffect({ type: 'LightWave', value: 4, speed: 2 }),
  'the clock': (store) => store.setOLEDClock(),
  'the debounce time': (store, round) => store.setDeBounce(1 + (round % 9)),
  'the sleep times': (store, round) =>
    store.setSleepTime({ time_bt: 60, time_24: 60 + round, deepTime_bt: 600, deepTime_24: 600 }),
  'the system switch': (store) => store.setAutoOsen(store.isAuto),
  'the report rate': (store) => store.setReportRate(store.currentConfig.reportRate === 500 ? 250 : 500),
  'the levels': (store, round) => store.setDpi(levels(round)),
  'their colours': (store, round) => store.setDpiColor(levels(round)),
  'a level to the front': (store) => store.moveDpiToFront(2),
  'the sensor': async (store, round) =>
    !!store.mouseParam && store.setMouseParam({ ...store.mouseParam, xSensitivity: 1 + (round % 9) }),
  'a reload': (store) => store.loadCurrentConfig(true),
} satisfies Record<string, Operation>

const PROFILE_CHANGES = {
  'a profile': profile,
  'a new profile': (store, round) => store.creatNewConfigToCurrentAndSave(`New ${round}`, ''),
  'another layer': (store) => store.setCurrentProfile(store.currentProfile ? 0 : 1),
  'the Fn layer': (store) => store.setIsFnMode(!store.isFnMode),
  'the reset': (store) => store.setReset(),
} satisfies Record<string, Operation>

const ALL = { ...OPERATIONS, ...PROFILE_CHANGES }
const rows = (model: string, ...names: (keyof typeof ALL)[]): Row[] =>
  names.map((name) => ({
    model,
    name,
    run: ALL[name],
    changesProfile: name in PROFILE_CHANGES,
    sendsPackets: /^(orvane|marl)/.test(model) && name !== 'a reload',
  }))

const K = [
  'a whole layer',
  'a macro in a whole layer',
  'the light',
  'a picture',
  'a reload',
  'a profile',
  'a new profile',
  'the reset',
] as const
describeFaults(
  [
    ...rows('orvane', ...K),
    ...rows('marl_k64_0013', ...K, 'another layer'),
    ...rows('marl_k87_0020', ...K),
    ...rows('quor_k84_0073', ...K),
    ...rows('ro100_k98_0551', ...K),
    ...rows('qv200_k104_0534', ...K, 'the debounce time', 'the sleep times', 'another layer', 'the Fn layer'),
    ...rows('zu3016v_k61_1199', 'a single key', 'the colour of a key', 'the system switch', 'a profile'),
    ...rows(
      'qv500_k98d_2061',
      'a single key',
      'the light',
      'the side light',
      'the screen effect',
      'the clock',
      'a profile',
      'a new profile',
    ),
    ...rows(
      'common_mouse',
      'a button',
      'the light',
      'the report rate',
      'the levels',
      'their colours',
      'a level to the front',
      'the sensor',
      'the debounce time',
      'a reload',
      'a profile',
      'a new profile',
      'the reset',
    ),
  ].filter((r) => !process.env.M || r.model.match(process.env.M)),
)
