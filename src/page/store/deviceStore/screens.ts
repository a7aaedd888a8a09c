import type { LightSetting, UGifData, UImgData, UImgRGBData } from '../../../contract/profile.ts'
import type { Progress, ScreenOption } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storeRegistry } from '../registry.ts'
import { startLight } from './colourStreams.ts'
import { isShared, isStreamed } from './lightEffects.ts'
import { rememberLight, setLightSetting } from './lighting.ts'
import type { KeyboardSession } from './session.ts'
import { startSystemInformation } from './systemInformation.ts'

/** Replaces a streamed effect, which would leave no room for the system information. */
const QUIET_LIGHT: LightSetting = {
  type: 'LightWave',
  speed: 2,
  option: 'right',
  rgb: 0xb4b4b4,
  value: 4,
  dazzle: true,
}

const screenOf = ({ device }: KeyboardSession) => device.deviceType.otherSetting?.LED

export async function setOledEffect(session: KeyboardSession, effect: LightSetting): Promise<boolean> {
  if (!session.device.deviceType.otherSetting?.screenLight) return false
  if (!(await session.talk((keyboard) => keyboard.setOledEffect(effect)))) return false
  session.updateOther({ screenLight: effect })
  if (isShared(effect)) {
    rememberLight(session, effect)
    await session.keep({ light: effect })
  } else if (!session.isOver) {
    storeRegistry.musicFollowStore.stop()
    session.blockFlow = true
  }
  if (effect.type === 'LedClock') void setOLEDClock(session)
  await (effect.type === 'LedCpu' ? showSystemInformation(session) : startLight(session, effect))
  return true
}

async function showSystemInformation(session: KeyboardSession): Promise<void> {
  if (isStreamed(session.currentConfig.light) && !(await setLightSetting(session, QUIET_LIGHT))) return
  // A screen that is selected again has yet to tell its effect.
  startSystemInformation(session, ({ currentOther: { screenLight } }) => !screenLight || screenLight.type === 'LedCpu')
}

export const setOLEDClock = (session: KeyboardSession) => session.talkBeside((keyboard) => keyboard.setOLEDClock())

export const setOLEDLanguage = (session: KeyboardSession, on: boolean): Promise<boolean> =>
  session.write(
    (keyboard) => keyboard.setOLEDLanguage(on),
    () => (session.isSwitch = on),
  )

export const setOLEDGIFOption = (session: KeyboardSession, option: ScreenOption) =>
  session.talkBeside((keyboard) => keyboard.setOLEDGIFOption(option))

export const setTFTLCDData = async (session: KeyboardSession, img: UImgData, progress?: Progress) =>
  !!screenOf(session) && session.talkBeside((keyboard) => keyboard.setTFTLCDData(img, progress))

/** Announces a colour picture; true when the screen is ready for it. One that is not has not failed. */
export async function getTFTLCDDataRGBImg(session: KeyboardSession, img: UImgRGBData) {
  const depth = screenOf(session)?.isRgb
  if (!depth) return false
  return session.talkBeside(async (keyboard) => (await keyboard.getTFTLCDDataRGBImg(depth, img)) || undefined)
}

export async function setTFTLCDDataRGBImg(session: KeyboardSession, img: UImgRGBData, progress?: Progress) {
  const depth = screenOf(session)?.isRgb
  return !!depth && session.talkBeside((keyboard) => keyboard.setTFTLCDDataRGBImg(depth, img, progress))
}

export const setUserGifStart = (session: KeyboardSession) =>
  session.talkBeside((keyboard) => keyboard.setUserGifStart())

export const setUserGif = (session: KeyboardSession, frame: UGifData) =>
  session.talkBeside((keyboard) => keyboard.setUserGif(frame))
