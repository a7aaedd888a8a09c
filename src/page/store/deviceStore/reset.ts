import type { DeviceTypeRecord } from '../../../contract/device.ts'
import { findId } from '../../res/findId.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { getDevLayer } from '../../utils/getDevLayer.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'
import { startLight, stopLight } from './colourStreams.ts'
import { removeLightLocal } from './lightMemory.ts'
import { forgetSeen } from './pictureSlots.ts'
import { readDevice } from './profileLoad.ts'
import type { Session } from './session.ts'
import { setKeyMagnetismReport } from './switchTests.ts'
import { interruptSystemInformation } from './systemInformation.ts'

/** How long a device needs until it is up again. */
const RESET_TIME = 5000
const RESET_BY_HAND_TIME = 1000

/** Drops what only the page knows of a device that is back at its defaults: its light memory and switch settings. */
export function forgetSettings(model: DeviceTypeRecord): void {
  removeLightLocal(model)
  forgetSeen(model)
  for (let profile = 0; profile < getDevLayer(model.id); profile++) {
    MagnetismLocalService.setMagnetismModes([], findId(model), profile)
  }
}

/** Keyboards of one model share what the page keeps for it. On two kinds of connection it may be the same keyboard. */
const hasTwin = ({ device }: Session): boolean =>
  DBService.getDeviceInstanceArr().some((other) => other !== device && other.deviceType.id === device.deviceType.id)

/** The factory reset. A second one is refused while one runs. */
export async function setReset(session: Session): Promise<boolean> {
  if (session.isResetting) return false
  session.isResetting = true
  try {
    return await session.inTurn('setReset', () => reset(session))
  } finally {
    session.isResetting = false
  }
}

async function reset(session: Session): Promise<boolean> {
  await stopLight(session)
  if (!(await session.talk((device) => device.setReSet()))) {
    await startLight(session)
    return false
  }
  if (!hasTwin(session)) forgetSettings(session.device.deviceType)
  interruptSystemInformation(session)
  session.isSwitch = false
  await readAnew(session, RESET_TIME)
  if (session.isKeyboard() && session.device.deviceType.otherSetting?.magnetism) {
    await setKeyMagnetismReport(session, false)
  }
  return true
}

/** After a reset by hand, which may have been another device's. */
export const followReset = (session: Session): Promise<boolean> =>
  session.inTurn('setReset', async () => {
    await stopLight(session)
    if (session.isKeyboard()) session.device.setReDataReSet()
    session.isSwitch = false
    return readAnew(session, RESET_BY_HAND_TIME)
  })

async function readAnew(session: Session, pause: number): Promise<boolean> {
  await sleep(pause)
  Object.assign(session, { isFnMode: false, devConfigList: [], currentLightPic: undefined, wasReset: true })
  return readDevice(session, true)
}
