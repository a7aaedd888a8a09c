import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { combo, openStores, type Stores } from '../../../../test/support/stores.ts'
import { LightType } from '../../../contract/driver.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const MAGNETIC = 'qv500_k68_2057'
const KEYBOARD = 'qv200_k104_0534'
const DOTS = 'qv500_k98d_2061'
const WEATHER = 'qv500_k66_2269'
const MOUSE = 'common_mouse'
const WIRELESS = 'qv300_k84_0538'
const SLEEPER = 'qv500_k64_2215'
const [A, B] = [4, 5]
const [RESET, KEY_MATRIX, SWITCH_SETTING, AT_REST, PRESSED, SYSTEM_INFORMATION, WEATHER_REPORT] = [
  2, 9, 0x1a, 0x1c, 0x1e, 0x22, 0x2a,
]
const SCREEN_COLOUR = 0x0e
const HOUR = 3_600_000
const TRAVEL = { mode: 'normal', option: 'normal', original: A, travel: 12, liftTravel: 12 } as const

let stores: Stores
beforeAll(async () => {
  stores = await openStores([MAGNETIC])
})
afterAll(() => stores.close())
beforeEach(() => stores.toastStore.closeErr())
afterEach(() => void vi.useRealTimers())

const storedTravels = () => MagnetismLocalService.getMagnetismModes(2057, 0)
async function giveTravel() {
  await stores.select(MAGNETIC)
  await stores.deviceStore.setMagnetismMode(TRAVEL, A)
}
/** The event comes half a second after the reset, and the page then reads the selected device. */
async function resetByHand(name: string) {
  const layers = stores.deviceStore.devConfigList
  await stores.control.reset(name)
  await expect.poll(() => stores.deviceStore.devConfigList).not.toBe(layers)
  await stores.untilLoaded()
}

it('drops the switch settings after a reset by hand beside a keyboard that sleeps, as that was not reset', async () => {
  const { control, toastStore } = stores
  await stores.select(WIRELESS, { by: 'receiver' })
  await giveTravel()
  await control.sleep(WIRELESS)
  await expect.poll(() => toastStore.sleepDevArr.some(({ status }) => status)).toBe(true)
  await resetByHand(MAGNETIC)
  expect(storedTravels()).toEqual([])
  await control.unplug(WIRELESS)
})

it('drops them only where no other keyboard can be meant', async () => {
  await giveTravel()
  await resetByHand(MAGNETIC)
  expect(storedTravels()).toEqual([])

  await stores.select(KEYBOARD)
  await giveTravel()
  await resetByHand(KEYBOARD)
  expect(stores.deviceStore.devConfigList[0]?.magnetismModes).toEqual([TRAVEL])
})

it('resets once, and forgets the settings of a keyboard whose layers are not empty afterwards', async () => {
  const { control, deviceStore } = stores
  await giveTravel()
  await deviceStore.setLightSetting({ type: 'LightBreath', value: 1 })
  await deviceStore.currentDev?.setFnKeyConfigSimple(combo(A, B), 0)
  // So the key stays, as one that the factory put there would.
  await control.fault(MAGNETIC, 'silence', { command: RESET })
  expect(await Promise.all([deviceStore.setReset(), deviceStore.setReset()])).toEqual([true, false])
  expect(await stores.written(MAGNETIC, RESET)).toHaveLength(1)
  expect(deviceStore.devConfigList.at(-1)?.value).toHaveLength(1)
  expect(storedTravels()).toEqual([])
  expect(deviceStore.getLightLocal('LightBreath')).toBeUndefined()
})

it('resets no keyboard that is selected before the reset goes out', async () => {
  const { deviceStore } = stores
  await giveTravel()
  await stores.select(KEYBOARD)
  const reset = deviceStore.setReset()
  await vi.waitUntil(() => deviceStore.state.blockFlow, { interval: 0, timeout: 15_000 })
  deviceStore.setCurrentSelectIndex(0)
  expect(await reset).toBe(false)
  await stores.untilLoaded()
  expect(await stores.written(MAGNETIC, RESET)).toEqual([])
  expect(storedTravels()).toEqual([TRAVEL])
})

it.each(['unplugged', 'deselected'])('goes on with the next keyboard when one that hangs is %s', async (how) => {
  const { control, deviceStore } = stores
  const hung = how === 'unplugged' ? 'qv300_k84_0538' : 'qv300_k68_0537'
  await stores.select(hung)
  await control.fault(hung, 'hang', { command: KEY_MATRIX, after: 1 })
  void deviceStore.setKeyConfig(combo(A, B))
  await expect.poll(() => stores.written(hung, KEY_MATRIX)).toHaveLength(1)
  if (how === 'unplugged') await control.unplug(hung)
  else deviceStore.setCurrentSelectIndex(0)
  await expect.poll(() => deviceStore.currentSelectIndex).toBe(0)
  await stores.untilLoaded()
  expect(await deviceStore.setKeyConfigSimple(combo(A, B))).toBe(true)
})

it('keeps its selection, and the page covered, when another device goes in the middle of an operation', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(MOUSE)
  await stores.select(DOTS)
  await control.fault(DOTS, 'delay', { ms: 1000 })
  const load = deviceStore.loadCurrentConfig()
  await control.unplug(MOUSE)
  await expect.poll(() => deviceStore.deviceArr.map(({ type }) => type), { interval: 5 }).not.toContain('mouse')
  expect(toastStore.state).toBe('busy')
  expect(await load).toBe(true)
  expect(deviceStore.deviceArr[deviceStore.currentSelectIndex]?.deviceType.name).toBe(DOTS)
})

it('finds the profile of a keyboard that is selected as soon as it woke', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(SLEEPER, { by: 'receiver' })
  await deviceStore.setKeyConfig(combo(A, B))
  const { localId } = deviceStore.currentConfig
  await stores.select(MAGNETIC)
  const isAsleep = () => toastStore.sleepDevArr.some(({ status }) => status)
  await control.sleep(SLEEPER)
  await expect.poll(isAsleep).toBe(true)
  await control.wake(SLEEPER)
  await vi.waitUntil(() => !isAsleep(), { interval: 1 })
  await stores.select(SLEEPER)
  expect(deviceStore.currentConfig).toMatchObject({ localId, value: [combo(A, B)] })
  await control.unplug(SLEEPER)
})

it('shows the options of the selected device, not of the one before', async () => {
  const { deviceStore, otherStore } = stores
  await stores.select(KEYBOARD)
  await deviceStore.setDeBounce(8)
  await stores.select(MOUSE)
  expect(otherStore.currentOther).toEqual({ deBounce: 5 })
})

it('sends a switch setting to the second keyboard of a model too, whose reset leaves the first its own', async () => {
  const { control, deviceStore } = stores
  await giveTravel()
  const { length } = deviceStore.deviceArr
  const second = await control.plug(MAGNETIC)
  await stores.meetDevices(length + 1)
  deviceStore.setCurrentSelectIndex(length)
  await deviceStore.setMagnetismMode(TRAVEL, A)
  expect(await stores.written(second, SWITCH_SETTING)).toHaveLength(1)
  await deviceStore.setReset()
  expect(storedTravels()).toEqual([TRAVEL])
})

it('ends the colour stream and the calibration of a keyboard that gives way to another', async () => {
  const { control, deviceStore } = stores
  const streamed = async () => (await control.devices()).find(({ name }) => name === MAGNETIC)?.lightStream
  await stores.select(MAGNETIC)
  await deviceStore.setLightSetting({ type: 'LightScreenColor' })
  expect(await deviceStore.startCalibration()).toBe(true)
  expect(await streamed()).toBe(LightType.SCREEN)
  await stores.select(KEYBOARD)
  expect(await streamed()).toBe(LightType.OTHER)
  expect((await stores.written(MAGNETIC, AT_REST, PRESSED)).at(-1)?.slice(0, 2)).toEqual([PRESSED, 0])
})

it('leaves the screen colours of a mouse to the service, whichever route was chosen for a keyboard', async () => {
  const { control, deviceStore } = stores
  await stores.select(KEYBOARD)
  await deviceStore.setIsScreenNative(true)
  await stores.select(MOUSE)
  await deviceStore.setLightSetting({ type: 'LightScreenColor' })
  expect((await control.devices()).find(({ name }) => name === MOUSE)?.lightStream).toBe(LightType.SCREEN)
  await deviceStore.setIsScreenNative(false)
})

it('sends no colour frame to a keyboard while its streams are stopped', async () => {
  const { deviceStore, screenStore } = stores
  const sample = (red: number) => {
    screenStore.screenDataArray = Uint8ClampedArray.of(red, 0, 0, 255)
  }
  await stores.select(KEYBOARD)
  await deviceStore.setLightSetting({ type: 'LightScreenColor' })
  const release = await deviceStore.silence()
  sample(1)
  await release()
  sample(2)
  // It takes its turn behind the frames.
  await deviceStore.setLightSetting({ type: 'LightOff' })
  expect((await stores.written(KEYBOARD, SCREEN_COLOUR)).map(([, red]) => red)).toEqual([2])
})

it('sends system information to the keyboard that it was started on, whenever that is selected', async () => {
  const { deviceStore } = stores
  await stores.select(KEYBOARD)
  await stores.select(DOTS)
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  await deviceStore.startSystemInformation()
  vi.advanceTimersByTime(1000)
  await expect.poll(() => stores.written(DOTS, SYSTEM_INFORMATION)).not.toEqual([])
  await stores.select(KEYBOARD)
  await stores.written(DOTS)
  vi.advanceTimersByTime(1000)
  await deviceStore.loadCurrentConfig()
  for (const name of [KEYBOARD, DOTS]) expect(await stores.written(name, SYSTEM_INFORMATION)).toEqual([])
  await stores.select(DOTS)
  vi.advanceTimersByTime(1000)
  await expect.poll(() => stores.written(DOTS, SYSTEM_INFORMATION)).not.toEqual([])
  await deviceStore.stopSystemInformation()
})

it('shows the weather of the last city that was found: at each selection, and then every hour', async () => {
  const { deviceStore, toastStore } = stores
  const sent = () => stores.written(WEATHER, WEATHER_REPORT)
  await stores.select(WEATHER)
  expect(await deviceStore.setOLEDWeather('Oslo')).toBe(true)
  expect(await deviceStore.setOLEDWeather('1234')).toBe(false)
  expect(toastStore.errMsg).toBe('1234 未找到城市')
  const oslo = await sent()
  expect(oslo).toHaveLength(1)

  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  await stores.reselect()
  await expect.poll(sent).toEqual(oslo)
  await stores.untilLoaded()
  vi.advanceTimersByTime(HOUR)
  await expect.poll(sent).toEqual(oslo)
  await stores.select(KEYBOARD)
  vi.advanceTimersByTime(HOUR)
  await deviceStore.loadCurrentConfig()
  for (const name of [KEYBOARD, WEATHER]) expect(await stores.written(name, WEATHER_REPORT)).toEqual([])
})
