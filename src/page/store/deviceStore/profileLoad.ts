import type { UserPicItem } from '../../../contract/profile.ts'
import { startInfo } from '../../desktop.ts'
import { findId } from '../../res/findId.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { type DeviceProfile, emptyProfile, type Profile } from '../../sdk/DBService/profile.ts'
import { defaultName } from '../../sdk/DBService/profiles.ts'
import { isPainted, isSamePicture } from '../../sdk/DBService/sameConfig.ts'
import { inTurn } from '../../utils/inTurn.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'
import { storeRegistry } from '../registry.ts'
import { isInBootLoader } from '../upgrade/helpStore.ts'
import { betweenStreams } from './colourStreams.ts'
import { holdsWhatIsShown } from './doubt.ts'
import { isPicture, isShared, isStreamed } from './lightEffects.ts'
import { withBrightness } from './lightMemory.ts'
import { readOptions } from './options.ts'
import { isLastSeen, noteSlot, shownSlot, slotOf } from './pictureSlots.ts'
import type { Session } from './session.ts'

/** How often a device that does not answer is asked whether it holds what is shown. */
const LOOKS = 3
const LOOK_PAUSE = 1000

/** Reads the device, and takes the stored profile that it matches or makes one. */
export const loadCurrentConfig = (session: Session, force = false): Promise<boolean> =>
  session.inTurn('loadCurrentConfig', () => readDevice(session, force))

export const setCurrentProfile = (session: Session, profile: number): Promise<boolean> =>
  session.inTurn('setCurrentProfile', async () => {
    if (!(await session.talk((device) => device.setCurrentProfile(profile)))) return false
    if (startInfo().platform !== 'win32') await sleep(1000)
    return readDevice(session, false)
  })

/** Goes over to an Fn layer, or back. */
export const showLayer = (session: Session, choice: Partial<Pick<Session, 'isFnMode' | 'fnIndex'>>): Promise<boolean> =>
  session.inTurn('loadCurrentConfig', () => readDevice(Object.assign(session, choice), false))

/** For work in turn: makes up for a load that failed, and for a doubt that nobody has settled. */
export const ensureLoaded = async (session: Session): Promise<boolean> =>
  (session.currentConfig.localId !== undefined && (!session.isInDoubt || !!(await holdsWhatIsShown(session)))) ||
  readDevice(session, true)

/**
 * For a device that may have been with another computer. Only one that holds something else than is shown is read, as
 * after a replug: keyboards wake every few minutes, and the user must not notice. One that is fed with colours is left
 * alone until the next edit, or until it has another light.
 */
export function lookAgain(session: Session): void {
  Object.assign(session, { isInDoubt: true, areLayersInDoubt: true })
  lookWhenFree(session, LOOKS)
}

function lookWhenFree(session: Session, looks: number): void {
  const isReady = () => session.isFree && !isStreamed(session.currentConfig.light)
  session.once('look', isReady, async () => {
    await inTurn(session.device, async () => {
      if (session.isOver || !session.isInDoubt || session.currentConfig.localId === undefined) return
      session.looking = look(session)
      await session.looking.finally(() => (session.looking = undefined))
    })
    if (!session.isInDoubt || looks === 1) return
    // It may not be quite awake.
    await sleep(LOOK_PAUSE)
    lookWhenFree(session, looks - 1)
  })
}

async function look(session: Session): Promise<void> {
  if ((await holdsWhatIsShown(session)) === false) await session.busy('lookAgain', () => readDevice(session, true))
}

/** For work in turn. With `force` nothing that the device object remembers is trusted. */
export async function readDevice(session: Session, force: boolean): Promise<boolean> {
  if (isInBootLoader(session.device.deviceType)) return false
  if (session.isInDoubt) session.device.forgetKeys()
  session.isInDoubt = false
  return betweenStreams(session, async () => {
    await sleep(400)
    const state = await session.talk(async (device) => {
      const inUse =
        (await device.getCurrentProfile()) ?? (force ? await device.getCurrentProfile() : device.currentProfile)
      return inUse !== undefined && DBService.devToConfig(device, session.layer, force)
    })
    if (!state) {
      // The profile shown is of a layer that may be in use no more: nothing must be saved into it.
      session.currentConfig = emptyProfile()
      session.currentLightPic = undefined
      session.areLevelsRead = false
      return false
    }
    state.light &&= withBrightness(session.device, state.light)
    // One stream feeds both lights.
    if (session.device.deviceType.logoLayout && isShared(state.light)) state.logoLight = state.light
    if (session.areLayersInDoubt || !knowsLayers(session)) await readLayers(session)
    if (session.isOver) return false
    await adopt(session, state)
    session.showPicture(state.lightPic)
    session.areLevelsRead = !!state.dpi
    session.updateLayer(session.placeOf(session.layer), { value: session.currentConfig.value })
    if (!isComplete(session, state) || !knowsLayers(session)) session.tellFailure()
    await readOptions(session)
    return true
  })
}

const knowsLayers = ({ devConfigList }: Session): boolean =>
  devConfigList.length > 0 && devConfigList.every(({ value }) => value)

/** Whether the device answered all that the page shows of it. For the rest it shows what the stored profile has. */
function isComplete(session: Session, { reportRate, dpi, light, logoLight, lightPic }: DeviceProfile): boolean {
  if (session.isMouse()) return !!reportRate && !!dpi
  const { layout, logoLayout } = session.device.deviceType
  if (isPicture(light) && !lightPic) return false
  return (!layout || !!light) && (!logoLayout || !!logoLight)
}

async function readLayers(session: Session): Promise<void> {
  session.areLayersInDoubt = false
  const layers = (await session.talk((device) => device.readAllLayers())) ?? []
  const model = findId(session.device.deviceType)
  session.devConfigList = layers.map(({ isFn, profile, value }) =>
    isFn ? { value } : { value, magnetismModes: MagnetismLocalService.getMagnetismModes(model, profile) },
  )
}

/** Shows the stored profile that the layer holds, or makes one of it. */
async function adopt(session: Session, state: DeviceProfile): Promise<void> {
  const { device, layer } = session
  const { deviceType } = device
  const inUse = await session.doAsync(() => DBService.loadCurrentConfig(deviceType, layer))
  // The rate is that of a profile layer.
  const held = layer.isFn ? { ...state, reportRate: undefined } : state
  const compared = inUse && (await isOwnPicture(session, inUse, held)) ? { ...held, lightPic: undefined } : held
  const isUnchanged = inUse && DBService.checkConfigValueEqual(inUse, compared)
  const known = isUnchanged
    ? inUse
    : await session.doAsync(() => DBService.findSameConfig(deviceType, layer, held, session.wasReset))
  if (!known) {
    const made = { ...emptyProfile(), deviceType, ...state, name: defaultName(deviceType, layer.isFn) }
    return keepInUse(session, made, shownSlot(deviceType, state.light))
  }
  // The stored assignments do the same, under the names that the user chose them by.
  session.currentConfig = { ...known, ...state, value: known.value, lightPic: known.lightPic }
  session.pictureSlot = slotOf(known)
  if (!isUnchanged) await session.doAsync(() => DBService.setCurrentConfig(deviceType, layer, known))
}

/**
 * Whether the user brought the picture on the keys about, so that it is no sign of another profile: the page left it
 * there, it was painted for another layer, or it is what an on/off keyboard makes of the profile's.
 */
async function isOwnPicture(session: Session, profile: Profile, held: DeviceProfile): Promise<boolean> {
  const { lightPic } = held
  if (!lightPic || !session.isKeyboard()) return false
  const { deviceType, pictureAsHeld } = session.device
  const isShown = (picture?: UserPicItem[]) => !!picture && isSamePicture(pictureAsHeld(picture), lightPic)
  if (isLastSeen(deviceType, lightPic) || isShown(profile.lightPic)) return true
  // Dark keys are also what a reset leaves.
  if (!isPainted(lightPic)) return false
  // A profile of this very layer that has it is what the keyboard holds: of two equal ones, each has its own.
  const ofLayer = await session.doAsync(() => DBService.getConfigsOfLayer(deviceType, session.layer))
  if (ofLayer?.some((other) => isPainted(other.lightPic) && DBService.checkConfigValueEqual(other, held))) return false
  const stored = await session.doAsync(() => DBService.getConfigs(deviceType))
  return !!stored?.some((other) => other.deviceType?.name === deviceType.name && isShown(other.lightPic))
}

/**
 * Remembers that the layer shown holds a profile, whose picture is of this slot. A new one is stored first. `shown` is
 * where the device differs from it.
 */
export async function keepInUse(session: Session, profile: Profile, slot?: string, shown?: Partial<Profile>) {
  const { device, layer } = session
  const stored = await session.doAsync(async () => {
    const saved = profile.localId === undefined ? await DBService.saveConfig(profile) : profile
    await DBService.setCurrentConfig(device.deviceType, layer, saved)
    noteSlot(saved, slot)
    return saved
  })
  session.currentConfig = { ...profile, ...shown, localId: stored?.localId }
  session.pictureSlot = slot
  await storeRegistry.configStore.getConfigListFromDB()
}
