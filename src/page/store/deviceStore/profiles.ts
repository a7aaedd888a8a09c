import type { DeviceTypeRecord, Layout } from '../../../contract/device.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { answered, copyOf, emptyProfile, type Profile } from '../../sdk/DBService/profile.ts'
import { defaultName } from '../../sdk/DBService/profiles.ts'
import { hasSameLights, isPainted, rateAsHeld } from '../../sdk/DBService/sameConfig.ts'
import { positionOf } from '../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { storeRegistry } from '../registry.ts'
import { startLight, stopLight } from './colourStreams.ts'
import { macrosOf } from './keyAssignments.ts'
import { isPicture, isStreamed, PLAIN_LIGHT } from './lightEffects.ts'
import { getOledEffect } from './lighting.ts'
import { setLightLocal } from './lightMemory.ts'
import { shownSlot, slotOf } from './pictureSlots.ts'
import { ensureLoaded, keepInUse, readDevice } from './profileLoad.ts'
import type { KeyboardSession, Session } from './session.ts'

type Lights = Pick<Profile, 'light' | 'logoLight' | 'lightPic'>

const keysOf = (deviceName?: string) => res.键鼠坐标.get(deviceName).layout

/** Whether a profile was made for a model that has all keys of this device. */
function hasAllKeys({ name }: DeviceTypeRecord, profile: Profile): boolean {
  const keys = keysOf(profile.deviceType?.name)
  return keysOf(name).every((key) => keys.some(({ value, index }) => value === key.value && index === key.index))
}

/** A shared profile comes without its light where the sharer's model has lights of the other kind. */
const wasLeftWithoutLights = ({ layout }: DeviceTypeRecord, { light, deviceType }: Profile): boolean =>
  light?.type === 'LightOff' && deviceType?.layout?.light.isRgb !== layout?.light.isRgb

/** A new profile for the device, with what it can take of another model's; or the same one, made for this layer before. */
async function copyFor(session: Session, profile: Profile): Promise<Profile> {
  const { deviceType, keys } = session.device
  const lightPic = profile.lightPic?.filter(
    ({ hid, index }) => positionOf(keys, { original: hid, index }) !== undefined,
  )
  const keepsLights = wasLeftWithoutLights(deviceType, profile)
  const copy = {
    ...copyOf(profile),
    // A model of another group is refused when it is written.
    deviceType: profile.deviceType?.group === deviceType.group ? deviceType : profile.deviceType,
    value: profile.value.filter((item) => positionOf(keys, item) !== undefined),
    lightPic: keepsLights && !isPainted(lightPic) ? undefined : lightPic,
    light: keepsLights ? session.currentConfig.light : profile.light,
  }
  const earlier = await session.doAsync(() => DBService.getConfigsOfLayer(deviceType, session.layer))
  const isSame = (other: Profile) =>
    other.name === copy.name &&
    DBService.checkConfigValueEqual(other, copy) &&
    (keepsLights || hasSameLights(other, copy))
  return earlier?.find(isSame) ?? copy
}

function macrosFit(session: Session, profile: Profile): boolean {
  const elsewhere = session.devConfigList.toSpliced(session.placeOf(session.layer), 1)
  const macros = [profile, ...elsewhere].flatMap(({ value = [] }) => macrosOf(value))
  return macros.length <= session.device.MACROMAX
}

/** An effect within what a menu offers. Nothing for one that it lacks: a device would switch its light off. */
function offered(layout: Layout | undefined, light: LightSetting | undefined): LightSetting | undefined {
  const effect = layout?.light.types.find(({ type }) => type === light?.type)
  if (!light || !effect) return layout && light?.type === 'LightOff' ? light : undefined
  const { maxValue, maxSpeed, options } = effect
  const { value = 0, speed = 0, option = '' } = light
  return {
    ...light,
    ...(maxValue !== undefined && value > maxValue && { value: maxValue }),
    ...(maxSpeed !== undefined && speed > maxSpeed && { speed: maxSpeed }),
    ...(options && !options.includes(option) && { option: options[0] }),
  }
}

/** A profile with a painted picture is shown with it, in the slot that it is of; any other with its own effect. */
function lightsFor({ device, currentConfig }: Session, profile: Profile, slot?: string): Lights {
  const { layout, logoLayout } = device.deviceType
  const picture = layout?.light.types.find(({ type }) => type === 'LightUserPicture')
  const logoLight = offered(logoLayout, profile.logoLight)
  if (!picture || !isPainted(profile.lightPic)) {
    // Among several slots, dark keys would go over a picture that they have nothing to do with.
    const isWritten = !picture || (isPicture(profile.light) && !picture.options)
    return { light: offered(layout, profile.light), logoLight, lightPic: isWritten ? profile.lightPic : undefined }
  }
  const shown = isPicture(currentConfig.light) ? currentConfig.light : { value: picture.maxValue ?? 1 }
  const light = { ...shown, type: picture.type, ...answered({ option: slot }) }
  return { light: offered(layout, light), logoLight, lightPic: profile.lightPic }
}

/** Applies a stored profile to the device, if its keys and macros fit. */
export const setCurrentConfig = (session: Session, profile: Profile): Promise<boolean> =>
  session.inTurn('setCurrentConfig', async () => {
    const { toastStore } = storeRegistry
    const { deviceType } = session.device
    if (!hasAllKeys(deviceType, profile)) {
      toastStore.setInfo(res.text.该方案与当前键盘键位不一致请勿设置())
      return false
    }
    // Macros need room beside those of the other layers.
    const needsLayers = session.areLayersInDoubt && macrosOf(profile.value).length > 0
    if (!(await (needsLayers ? readDevice(session, true) : ensureLoaded(session)))) return false
    if (!macrosFit(session, profile)) {
      toastStore.setErr(res.text.该方案的宏超出键盘最大存储范围无法设置())
      return false
    }
    // An edit on this layer must not take another layer's profile away from it, or change another model's.
    const isForeign =
      profile.deviceType?.name !== deviceType.name ||
      (await session.doAsync(() => DBService.isUsedElsewhere(deviceType, session.layer, profile)))
    const own = isForeign ? await copyFor(session, profile) : profile
    const lights = lightsFor(session, own, slotOf(profile))
    return apply(session, own, lights, isPicture(lights.light) ? lights.light?.option : undefined)
  })

/** Makes a profile without assignments, writes it to the device and stores it. */
export const createNewConfigToCurrentAndSave = (session: Session, name: string, category: string): Promise<boolean> =>
  session.inTurn('setCurrentConfig', async () => {
    if (!(await ensureLoaded(session))) return false
    const { deviceType } = session.device
    const { light } = session.currentConfig
    const lights = {
      light: session.isMouse() ? light : PLAIN_LIGHT,
      logoLight: deviceType.logoLayout && PLAIN_LIGHT,
      lightPic: session.currentLightPic,
    }
    const profile = { ...emptyProfile(), deviceType, name, category, reportRate: 500, ...lights }
    return apply(session, profile, lights, shownSlot(deviceType, light))
  })

/** After a logout: the layer shown must not stay on a profile of the user who left. */
export async function leaveUsersProfile(session: Session): Promise<void> {
  const { device, layer, currentConfig } = session
  const { localId } = currentConfig
  if (localId === undefined) return
  const left = await session.doAsync(() => DBService.getConfigsOfLayer(device.deviceType, layer))
  if (!left || left.some((config) => config.localId === localId)) return
  const first = left.find((config) => macrosFit(session, config))
  if (first) await setCurrentConfig(session, first)
  else await createNewConfigToCurrentAndSave(session, defaultName(device.deviceType, layer.isFn), '')
}

/** A server has ended the login. Nothing is written unasked: what the device holds becomes a profile of nobody. */
export function replaceUsersProfile(session: Session, userId: number): Promise<boolean> {
  const { currentConfig: own } = session
  return session.inTurn('loadCurrentConfig', async () => {
    const { layer, currentConfig, currentLightPic: lightPic, pictureSlot: slot } = session
    const before = await session.doAsync(() => DBService.getConfigs(session.device.deviceType))
    if (!(await readDevice(session, false))) return false
    // An edit that ended after the login is in no row, and the device may have gone over to another layer.
    if (own.localId === undefined || own !== currentConfig || !session.shows(layer)) return true
    const standIn = session.currentConfig
    const isNew = !!before && !before.some(({ localId }) => localId === standIn.localId)
    // The keys may show another picture than the profile's.
    const isSame = DBService.checkConfigValueEqual({ ...own, lightPic }, standIn)
    if (own.localId !== standIn.localId && isSame) session.replaced = { own, layer, slot, userId, standIn, isNew }
    return true
  })
}

/** The user is back: so is that profile, unless anything was changed meanwhile. */
export const returnToUsersProfile = (session: Session): Promise<boolean> =>
  session.inTurn('returnToUsersProfile', async () => {
    const { currentConfig: shown, replaced } = session
    session.replaced = undefined
    if (!replaced || replaced.userId !== storeRegistry.userStore.user?.id) return false
    const { own, layer, slot, standIn, isNew } = replaced
    // The device may have been read again, which gives the same profile in other words.
    const isUnchanged =
      session.shows(layer) &&
      shown.localId === standIn.localId &&
      shown.name === standIn.name &&
      hasSameLights(shown, standIn) &&
      DBService.checkConfigValueEqual(shown, standIn)
    if (!isUnchanged) return false
    if (isNew) await session.doAsync(() => DBService.deleteConfig(standIn))
    session.updateLayer(session.placeOf(layer), { value: own.value })
    await keepInUse(session, own, slot, answered({ light: shown.light, logoLight: shown.logoLight }))
    return true
  })

/**
 * Writes a profile with these lights and keeps it as the one in use. What it leaves open stays as the device has it. A
 * device that refuses may have taken a part: it is read again.
 */
async function apply(session: Session, profile: Profile, lights: Lights, slot?: string): Promise<boolean> {
  const { layer, currentConfig: before } = session
  // The rate is that of a profile layer.
  const reportRate = layer.isFn ? 0 : rateAsHeld(profile.reportRate)
  await stopLight(session)
  if (!(await session.talk((device) => DBService.configToDev(device, layer, { ...profile, ...lights, reportRate })))) {
    await readDevice(session, true)
    return false
  }
  session.updateLayer(session.placeOf(layer), { value: profile.value })
  session.areLevelsRead ||= !!profile.dpi
  const dpi = profile.dpi ?? (session.areLevelsRead ? before.dpi : undefined)
  await keepInUse(session, { ...profile, dpi }, slot, {
    reportRate: reportRate || before.reportRate,
    light: (session.isKeyboard() && lights.light) || before.light,
    logoLight: lights.logoLight ?? before.logoLight,
  })
  if (session.isKeyboard()) await followLights(session, lights, before.light)
  await startLight(session)
  return true
}

/** Shows what goes with the new main light. The profile stays as it is. */
async function followLights(session: KeyboardSession, written: Lights, ended?: LightSetting): Promise<void> {
  const { device, currentConfig } = session
  setLightLocal(device.deviceType, written.light)
  // The profile's light may show another slot.
  session.showPicture(
    written.lightPic ? device.pictureAsHeld(written.lightPic) : await session.talk(device.getLightPic),
  )
  if (device.deviceType.logoLayout && !written.logoLight) {
    session.updateConfig(answered({ logoLight: await session.ask(device.getSLEDParam) }))
  }
  if (isStreamed(currentConfig.light)) session.updateOther({ screenLight: currentConfig.light })
  else if (isStreamed(ended)) await getOledEffect(session)
}
