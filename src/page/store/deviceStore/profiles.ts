import type { DeviceTypeRecord } from '../../../contract/device.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { emptyProfile, type Profile } from '../../sdk/DBService/profile.ts'
import { keyAddresses, positionOf } from '../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storeRegistry } from '../registry.ts'
import { startLight, stopLight } from './colourStreams.ts'
import { macrosOf } from './keyAssignments.ts'
import { PLAIN_LIGHT } from './lightEffects.ts'
import { getSLEDParam, saveLightPic } from './lighting.ts'
import { ensureLoaded, keepInUse, readDevice } from './profileLoad.ts'
import type { KeyboardSession, Session } from './session.ts'

const REPORT_RATES = [1000, 500, 250, 125]

const keysOf = (deviceName?: string) => res.键鼠坐标.get(deviceName).layout

/** Whether a profile was made for a model that has all keys of this device. */
export function hasAllKeys({ name }: DeviceTypeRecord, profile: Profile): boolean {
  const keys = keysOf(profile.deviceType?.name)
  return keysOf(name).every((key) => keys.some(({ value, index }) => value === key.value && index === key.index))
}

/** A new profile for the device, with what it can take of another model's. */
function copyFor({ defaultMatrix }: DeviceObject, profile: Profile): Profile {
  const keys = keyAddresses(defaultMatrix)
  const { localId, serverId, ...copy } = profile
  return {
    ...copy,
    isShared: false,
    value: profile.value.filter((item) => positionOf(keys, item) !== undefined),
    lightPic: profile.lightPic?.filter(({ hid, index }) => positionOf(keys, { original: hid, index }) !== undefined),
  }
}

function macrosFit(session: Session, profile: Profile): boolean {
  const { device } = session
  const elsewhere = (device.allLayerConfigs ?? []).filter((layer) => !session.shows(layer))
  return elsewhere.length + macrosOf(profile.value).length <= device.MACROMAX
}

/** A profile is shown with its picture where the keyboard can show one; its other effects stay the user's choice. */
function lightFor({ device, currentConfig, currentLightPic }: Session, profile: Profile): Partial<Profile> {
  const { deviceType } = device
  const { light } = currentConfig
  if (light?.type !== 'LightUserPicture') {
    const picture = deviceType.layout?.light.types.find(({ type }) => type === 'LightUserPicture')
    return picture ? { light: { type: picture.type, value: picture.maxValue ?? 1 } } : {}
  }
  const lightPic = profile.lightPic ?? []
  const dark = keysOf(deviceType.name).filter(({ value }) => !lightPic.some(({ hid }) => hid === value))
  return {
    light,
    lightPic: lightPic.length ? [...lightPic, ...dark.map(({ value }) => ({ hid: value, rgb: 0 }))] : currentLightPic,
  }
}

/** Applies a stored profile to the device, if its keys and macros fit. One of another model is copied for this one. */
export const setCurrentConfig = (session: Session, profile: Profile): Promise<boolean> =>
  session.inTurn('setCurrentConfig', async () => {
    const { toastStore } = storeRegistry
    const { device } = session
    if (!hasAllKeys(device.deviceType, profile)) {
      toastStore.setInfo(res.text.该方案与当前键盘键位不一致请勿设置())
      return false
    }
    if (!(await ensureLoaded(session))) return false
    if (!macrosFit(session, profile)) {
      toastStore.setErr(res.text.该方案的宏超出键盘最大存储范围无法设置())
      return false
    }
    const own = profile.deviceType?.name === device.deviceType.name ? profile : copyFor(device, profile)
    return apply(session, { ...own, ...lightFor(session, own) })
  })

/** Makes a profile without assignments, writes it to the device and stores it. */
export const createNewConfigToCurrentAndSave = (session: Session, name: string, category: string): Promise<boolean> =>
  session.inTurn('setCurrentConfig', async () => {
    if (!(await ensureLoaded(session))) return false
    const { deviceType } = session.device
    const lights = { light: PLAIN_LIGHT, logoLight: PLAIN_LIGHT, lightPic: session.currentLightPic }
    return apply(session, { ...emptyProfile(), deviceType, name, category, reportRate: 500, ...lights })
  })

/** What a device takes of a profile. */
function fitted({ device, currentConfig }: Session, profile: Profile): Profile {
  const { reportRate } = profile
  return {
    ...profile,
    reportRate: !reportRate || REPORT_RATES.includes(reportRate) ? reportRate : 1000,
    light: device.type === 'mouse' ? currentConfig.light : profile.light,
    logoLight: device.deviceType.logoLayout ? profile.logoLight : undefined,
  }
}

/**
 * Writes a profile and keeps it as the one in use. What it leaves open stays as the device has it, and becomes its own.
 * A device that refuses may have taken a part: it is read again.
 */
async function apply(session: Session, chosen: Profile): Promise<boolean> {
  const profile = fitted(session, chosen)
  const { layer, currentConfig: before } = session
  await stopLight(session)
  if (!(await session.talk((device) => DBService.configToDev(device, layer, profile)))) {
    await readDevice(session, true)
    return false
  }
  session.updateLayer(session.placeOf(layer), { value: profile.value })
  session.areLevelsRead ||= !!profile.dpi
  await keepInUse(session, {
    ...profile,
    deviceType: session.device.deviceType,
    reportRate: profile.reportRate || before.reportRate,
    dpi: profile.dpi ?? (session.areLevelsRead ? before.dpi : undefined),
  })
  if (session.isKeyboard()) await followLights(session, profile)
  await startLight(session)
  return true
}

async function followLights(session: KeyboardSession, { lightPic, logoLight }: Profile): Promise<void> {
  if (lightPic) session.currentLightPic = session.device.pictureAsHeld(lightPic)
  else {
    // The profile's light may show another slot.
    session.currentLightPic = await session.talk((keyboard) => keyboard.getLightPic())
    await saveLightPic(session)
  }
  if (!logoLight) await getSLEDParam(session)
}
