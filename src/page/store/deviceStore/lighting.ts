import type { LightSetting, UserPicItem } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { isSamePicture } from '../../sdk/DBService/sameConfig.ts'
import { macSleep, sleep } from '../../utils/timeFunc.ts'
import { painted } from '../pictures/keyColours.ts'
import { storeRegistry } from '../registry.ts'
import { betweenStreams, startLight } from './colourStreams.ts'
import { isPicture, isShared, isStreamed } from './lightEffects.ts'
import { setLightLocal, withBrightness } from './lightMemory.ts'
import { shownSlot } from './pictureSlots.ts'
import type { KeyboardSession, Session } from './session.ts'

const MAC_PAUSE = 500

/** True, with a word to the user, while the keyboard has its lights off to save power. */
function savesPower(session: Session, notice: string): boolean {
  if (session.blockSetLight) storeRegistry.toastStore.setInfo(notice)
  return session.blockSetLight
}

/** Remembers a new main light and the one that it ends, which a profile or the keyboard's own keys may have set. */
export function rememberLight({ device, currentConfig }: Session, light: LightSetting): void {
  setLightLocal(device.deviceType, currentConfig.light)
  setLightLocal(device.deviceType, light)
}

/** After a light key, in turn: while a profile is applied, the keyboard has its light before the page shows it. */
export const getLightSetting = (session: Session): Promise<boolean> =>
  session.inTurn('getLightSetting', () =>
    betweenStreams(session, async () => {
      const shown = session.currentConfig.light
      if (!shown || isStreamed(shown)) await sleep(500)
      const light = await session.ask((device) => device.getLightSetting())
      if (!light) return false
      await session.keep({ light: withBrightness(session.device, light) })
      if (!session.isKeyboard()) return true
      if (isPicture(light)) await getLightPic(session)
      if (isShared(light)) await getSLEDParam(session)
      return true
    }),
  )

export async function setLightSetting(session: Session, light: LightSetting): Promise<boolean> {
  if (savesPower(session, res.text.灯效关闭请开启后切换())) return false
  const write = () =>
    session.write(
      (device) => device.setLightSetting(light),
      async () => {
        rememberLight(session, light)
        await session.keep(isStreamed(light) ? { light, logoLight: light } : { light })
        if (session.isKeyboard()) await followMainLight(session, light)
      },
    )
  return session.busy('setLightSetting', () => betweenStreams(session, write))
}

/** The keyboard may change its picture and its other lights with the main effect. */
async function followMainLight(session: KeyboardSession, light: LightSetting): Promise<void> {
  if (isPicture(light) && (light.option || !session.currentLightPic)) {
    await macSleep(MAC_PAUSE)
    await getLightPic(session)
  }
  if (isStreamed(light)) session.updateOther({ screenLight: light })
  if (isShared(light)) return
  await macSleep(MAC_PAUSE)
  await getSLEDParam(session)
  await getOledEffect(session)
}

export async function getSLEDParam(session: KeyboardSession): Promise<void> {
  if (!session.device.deviceType.logoLayout) return
  const logoLight = await session.ask((keyboard) => keyboard.getSLEDParam())
  if (logoLight) await session.keep({ logoLight })
}

export async function setSLEDParam(session: KeyboardSession, light: LightSetting): Promise<boolean> {
  if (savesPower(session, res.text.灯带关闭请开启后切换()) || !session.device.deviceType.logoLayout) return false
  return session.write(
    (keyboard) => keyboard.setSLEDParam(light),
    async () => {
      const { logoLight } = session.currentConfig
      // The keys share this memory, so the strip only writes there what it ends.
      if (logoLight?.type !== light.type) setLightLocal(session.device.deviceType, logoLight)
      if (isShared(light)) rememberLight(session, light)
      await session.keep(isShared(light) ? { logoLight: light, light } : { logoLight: light })
      await startLight(session, light)
    },
  )
}

export async function getOledEffect(session: KeyboardSession): Promise<void> {
  if (!session.device.deviceType.otherSetting?.screenLight) return
  const screenLight = await session.ask((keyboard) => keyboard.getOledEffect())
  if (screenLight) session.updateOther({ screenLight })
}

/** Reads the slot that the keyboard shows; the profile keeps its picture. Another slot's must not be painted on. */
export async function getLightPic(session: KeyboardSession): Promise<void> {
  if (savesPower(session, res.text.灯带关闭请开启后切换())) return
  session.showPicture(await session.ask((keyboard) => keyboard.getLightPic()))
}

/** Makes the picture on the keys the profile's. */
export async function saveLightPic(session: Session, lightPic = session.currentLightPic): Promise<void> {
  session.showPicture(lightPic)
  if (!lightPic) return
  session.pictureSlot = shownSlot(session.device.deviceType, session.currentConfig.light)
  await session.keep({ lightPic })
}

export async function setLightPic(session: KeyboardSession, lightPic: UserPicItem[]): Promise<boolean> {
  const before = session.currentLightPic
  // Keys that the picture doesn't name would go dark.
  const isTaken = before && (await session.talk((keyboard) => keyboard.setLightPic(lightPic)))
  if (isTaken) {
    await saveLightPic(session, session.device.pictureAsHeld(lightPic))
    return true
  }
  session.tellFailure()
  // A keyboard that refuses may have taken a part.
  await getLightPic(session)
  if (before && !isSamePicture(before, session.currentLightPic ?? before)) await saveLightPic(session)
  return false
}

/** Writes the colour of one key. */
export const setLightPicSimple = (session: KeyboardSession, item: UserPicItem, slot: number): Promise<boolean> =>
  session.write(
    (keyboard) => keyboard.setLightPicSimple(item, slot),
    () => saveLightPic(session, session.currentLightPic && painted(session.currentLightPic, [item])),
  )
