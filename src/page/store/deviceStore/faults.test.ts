import { vi } from 'vitest'
import { macro } from '../../../../test/support/devices.ts'
import { describeFaults, type Operation, type Row } from '../../../../test/support/faultTable.ts'
import { combo } from '../../../../test/support/stores.ts'
import { type LightSetting, MouseKey } from '../../../contract/profile.ts'
import type { DeviceStore } from './deviceStore.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const A = 4
const SWITCH = { mode: 'normal', original: A } as const
const another = (original: number, round: number) => combo(original, 5 + (round % 30))
const light = (round: number): LightSetting => ({
  type: round % 2 ? 'LightAlwaysOn' : 'LightBreath',
  value: 1 + (round % 3),
  speed: 2,
  rgb: 0x102030,
})
const picture = ({ currentLightPic = [] }: DeviceStore, round: number) =>
  currentLightPic.map((key, at) => ({ ...key, rgb: (at + round) % 3 ? 0 : 1 + round }))
const levels = (round: number) => Array.from({ length: 8 }, (_, at) => 400 + 100 * (at + (round % 20)))

const profile: Operation = (store, round) => {
  const { currentConfig, currentDev } = store
  const own =
    currentDev?.type === 'mouse'
      ? { value: [another(MouseKey.Middle, round)], dpi: levels(round) }
      : { value: [another(A, round)], lightPic: picture(store, round) }
  return store.setCurrentConfig({ ...currentConfig, localId: undefined, reportRate: round % 2 ? 500 : 250, ...own })
}

const OPERATIONS = {
  'a whole layer': (store, round) => store.setKeyConfig(another(A, round)),
  'a macro in a whole layer': (store, round) => store.setKeyConfig(macro(A, 5 + (round % 30))),
  'a single key': (store, round) => store.setKeyConfigSimple(another(A, round)),
  'a button': (store, round) => store.setKeyConfigSimple(another(MouseKey.Middle, round)),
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
  'a level to the front': (store) => store.moveDpiToFront(2),
  'the sensor': (store, round) => store.setMouseParam({ xSensitivity: 1 + (round % 9) }),
  'a travel': (store, round) => store.setMagnetismMode({ ...SWITCH, option: 'normal', travel: 1 + (round % 30) }, A),
  'a key that is held or clicked': (store, round) =>
    store.setOldMagnetismMode({ original: A }, [another(A, round), macro(A, 5 + (round % 30))], {
      ...SWITCH,
      option: 'mt',
      mt_time: 1 + (round % 90),
    }),
  'the mode of the switches': (store) =>
    store.setKeyMagnetismMode({ mode: 'custom', keyboardDisable: !store.keyMagnetismMode?.keyboardDisable }),
  'the calibration': async (store) =>
    (await store.startCalibration()) && store.setKeyMagnetismCalibrationMaximum(false),
} satisfies Record<string, Operation>

const PROFILE_CHANGES = {
  'a profile': profile,
  'a new profile': (store, round) => store.createNewConfigToCurrentAndSave(`New ${round}`, ''),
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
    sendsPackets: /^(orvane|marl)/.test(model),
  }))

describeFaults([
  ...rows('orvane', 'a macro in a whole layer', 'a picture'),
  ...rows('marl_k64_0013', 'a whole layer'),
  ...rows('qv300_k84_0538', 'a new profile'),
  ...rows('ro100_k98_0551', 'a picture', 'the debounce time'),
  ...rows('qv200_k104_0534', 'a macro in a whole layer', 'a profile', 'another layer', 'the Fn layer', 'the reset'),
  ...rows('zu3016v_k61_1199', 'a single key', 'the colour of a key', 'the sleep times', 'the system switch'),
  ...rows('qv500_k98d_2061', 'the light', 'the side light', 'the screen effect', 'the clock'),
  ...rows('qv500_k68_2057', 'the mode of the switches', 'the calibration', 'a key that is held or clicked', 'a travel'),
  ...rows('common_mouse', 'a button', 'the report rate', 'a level to the front', 'the sensor', 'a profile'),
])
