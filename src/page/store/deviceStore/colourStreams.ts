import { type IReactionDisposer, reaction } from 'mobx'
import { LightType } from '../../../contract/driver.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import { desktop, isMac } from '../../desktop.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { receiverHalf } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { isMusic, isScreen } from './lightEffects.ts'
import type { KeyboardSession, Session } from './session.ts'

/** Where the levels start in the analyser's whole spectrum. */
const SPECTRUM_START = 14

/** Tells the device service what it streams to a device by itself. */
const stream = ({ deviceType }: DeviceObject, type: LightType, screen = 0) =>
  desktop().deviceService.setLightType(String(deviceType.devAddr), type, screen, receiverHalf(deviceType.id))

/** Only a keyboard takes screen colours from the page. */
const canSendScreen = (session: Session): session is KeyboardSession => !isMac() && session.isKeyboard()

/** Devices that take pictures or firmware, for which colours would count as a part. */
const silenced = new WeakSet<DeviceObject>()

/** Ends what disturbs other traffic with the device; `startLight` undoes it. */
export async function stopLight(session: Session): Promise<void> {
  if (session.isOver) return
  storeRegistry.musicFollowStore.stop()
  session.blockFlow = true
  await stream(session.device, LightType.OTHER)
  // A receiver still has colours on their way.
  if (session.device.deviceType.is24) await session.busy('stopLight', () => sleep(400))
}

/** Feeds music or screen colours to the device: from the page's samplers, or by the device service's own streams. */
export async function startLight(session: Session, light = session.currentConfig.light): Promise<void> {
  if (session.isOver || session.blockSetLight || session.keyMagnetismReport || !light) return
  if (silenced.has(session.device)) return
  const { deviceStore, musicFollowStore, screenStore } = storeRegistry
  session.blockFlow = false
  // The user may be asked for leave to listen or look, so nothing waits for a sampler.
  if (isMusic(light) && !isMac()) void musicFollowStore.start()
  if (light.type === 'LightMusicFollow2' && !deviceStore.isMusicNative) {
    if (isMac()) await sleep(3000)
    const hasSound = isMac() || (await musicFollowStore.checkMediaDeviceInfo())
    if (session.isOver || session.blockFlow) return
    if (hasSound) await stream(session.device, LightType.MUSIC2)
    // Its edit of the light may have to wait for what goes on here.
    else void musicFollowStore.musicStop()
  }
  if (isScreen(light)) {
    if (canSendScreen(session)) void screenStore.start()
    if (!canSendScreen(session) || !deviceStore.isScreenNative)
      await stream(session.device, LightType.SCREEN, screenStore.screenIndex)
  }
}

/**
 * Ends the streams until the answer is called, whatever the device reports meanwhile: otherwise its light keys start
 * them again.
 */
export async function silence(session: Session): Promise<() => Promise<void>> {
  const { device } = session
  silenced.add(device)
  await stopLight(session)
  return async () => {
    silenced.delete(device)
    const { deviceStore } = storeRegistry
    // It may have been left and selected again.
    if (deviceStore.currentDev === device) await deviceStore.startLight()
  }
}

/** Keeps the streams out of the way of some work. */
export async function betweenStreams<R>(session: Session, work: () => Promise<R>): Promise<R> {
  await stopLight(session)
  try {
    return await work()
  } finally {
    await startLight(session)
  }
}

export const restartLight = (session: Session): Promise<void> => betweenStreams(session, () => sleep(500))

/** Runs the samplers that the shown effect needs and passes on what they publish, until the session ends. */
export function followLight(session: Session): void {
  let followers: (IReactionDisposer | undefined)[] = []
  const follow = (light?: LightSetting) => {
    for (const stop of followers) stop?.()
    followers = [followMusic(session, light), followScreen(session, light)]
  }
  const stopFollowing = reaction(() => session.currentConfig.light, follow)
  session.atEnd(() => {
    stopFollowing()
    follow()
    void stream(session.device, LightType.OTHER)
  })
}

function followMusic(session: Session, light?: LightSetting): IReactionDisposer | undefined {
  const { musicFollowStore } = storeRegistry
  if (!isMusic(light) || isMac()) return void musicFollowStore.close()
  musicFollowStore.start()
  const { device } = session
  const send = frameSender(session, (levels: ArrayLike<number>) =>
    device.setMusicFollow(levels, light?.type === 'LightMusicFollow' ? SPECTRUM_START : 0, device.deviceType.is24),
  )
  return reaction(() => musicFollowStore[light?.type === 'LightMusicFollow' ? 'musicDelt' : 'music3Delt'], send)
}

function followScreen(session: Session, light?: LightSetting): IReactionDisposer | undefined {
  const { screenStore } = storeRegistry
  if (!isScreen(light) || !canSendScreen(session)) return void screenStore.close()
  screenStore.start()
  const send = frameSender(session, session.device.setScreen)
  return reaction(() => screenStore.screenDataArray, send)
}

/** A frame that comes while the device still takes the one before is dropped. */
function frameSender(session: Session, send: (frame: ArrayLike<number>) => Promise<unknown>) {
  let isUnderWay = false
  return async (frame: ArrayLike<number>): Promise<void> => {
    if (isUnderWay || session.blockFlow || session.isActive || session.blockSetLight) return
    isUnderWay = true
    // The next frame may arrive.
    await send(frame).catch((error) => console.warn('frame: ', error))
    isUnderWay = false
  }
}
