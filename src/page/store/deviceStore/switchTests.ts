import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import type { KeyboardDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { vendorSleep } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { showError } from '../baseStore.ts'
import { startLight, stopLight } from './colourStreams.ts'
import type { KeyboardSession } from './session.ts'

/** The modes in which a keyboard with magnetic switches types nothing, by the operation that switches each. */
type TestMode = 'setKeyMagnetismReport' | 'setKeyMagnetismCalibration' | 'setKeyMagnetismCalibrationMaximum'

/** How long the keyboard measures its keys at rest. */
const REST_TIME = 2000
const END_ATTEMPTS = 3
const END_PAUSE = 100

/** The modes that a session's keyboard may be in: from the question on, until it has taken the end. */
const entered = new WeakMap<KeyboardSession, Set<TestMode>>()

function modesOf(session: KeyboardSession): Set<TestMode> {
  const known = entered.get(session)
  if (known) return known
  const modes = new Set<TestMode>()
  entered.set(session, modes)
  session.atEnd(() => {
    for (const mode of modes) void endMode(session.device, mode)
  })
  return modes
}

/** Insists, and tells the user when that is of no use: no view may be left that shows why the keyboard types nothing. */
async function endMode(keyboard: KeyboardDevice, mode: TestMode): Promise<boolean> {
  for (let attempt = 0; attempt < END_ATTEMPTS; attempt++) {
    if (attempt > 0) await sleep(END_PAUSE)
    if (await keyboard[mode](false).catch((error) => console.warn(`${mode}: `, error))) return true
  }
  // Nothing reaches a keyboard that was unplugged, and nothing needs to.
  if (DBService.getDeviceInstanceArr().includes(keyboard))
    showError(`${keyboard.deviceType.displayName}: ${res.text.键盘仍处于测试模式无法输入请重新插拔或重启键盘()}`)
  return false
}

async function setMode(session: KeyboardSession, mode: TestMode, on: boolean): Promise<boolean> {
  const modes = modesOf(session)
  if (on) modes.add(mode)
  // The travel test also ends unasked; a calibration's dialog stays until its end is taken.
  const insists = !on && mode === 'setKeyMagnetismReport' && modes.has(mode)
  return session.write(
    (keyboard) => (insists ? endMode(keyboard, mode) : keyboard[mode](on)),
    () => on || modes.delete(mode),
  )
}

/** Live travel reports; they leave no room for streamed colours. */
export const setKeyMagnetismReport = (session: KeyboardSession, on: boolean): Promise<boolean> =>
  session.busy('setKeyMagnetismReport', async () => {
    session.magnetismProgress = 0
    if (!(await setMode(session, 'setKeyMagnetismReport', on))) return false
    session.keyMagnetismReport = on
    await (on ? stopLight(session) : startLight(session))
    return true
  })

/** Unasked, so a keyboard that is in no test is left alone while it takes a picture or firmware, or sleeps. */
export const endTravelTest = async (session: KeyboardSession): Promise<boolean> =>
  (session.isFree || modesOf(session).has('setKeyMagnetismReport')) && setKeyMagnetismReport(session, false)

export const setKeyMagnetismCalibrationMaximum = (session: KeyboardSession, on: boolean): Promise<boolean> =>
  setMode(session, 'setKeyMagnetismCalibrationMaximum', on)

/** Measures the keys at rest. True when the keyboard then waits for each to be pressed down; else it types again. */
export const startCalibration = (session: KeyboardSession): Promise<boolean> =>
  session.busy('行程校准', async () => {
    if ((await calibrateRest(session)) && (await setKeyMagnetismCalibrationMaximum(session, true))) return true
    await setMode(session, 'setKeyMagnetismCalibration', false)
    await setKeyMagnetismCalibrationMaximum(session, false)
    return false
  })

async function calibrateRest(session: KeyboardSession): Promise<boolean> {
  if (!(await setMode(session, 'setKeyMagnetismCalibration', true))) return false
  await sleep(REST_TIME)
  if (!(await setMode(session, 'setKeyMagnetismCalibration', false))) return false
  await vendorSleep()
  return true
}
