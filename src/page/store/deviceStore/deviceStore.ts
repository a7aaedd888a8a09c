import { res } from '../../res/index.ts'
import type { Profile } from '../../sdk/DBService/profile.ts'
import { storeRegistry } from '../registry.ts'
import { restartLight, silence, startLight } from './colourStreams.ts'
import * as dpi from './dpiLevels.ts'
import * as keys from './keyEditing.ts'
import * as lighting from './lighting.ts'
import { getLightLocal } from './lightMemory.ts'
import * as switches from './magneticSwitches.ts'
import * as options from './options.ts'
import { ensureLoaded, loadCurrentConfig, setCurrentProfile, showLayer } from './profileLoad.ts'
import * as profiles from './profiles.ts'
import { setReset } from './reset.ts'
import * as screens from './screens.ts'
import { SelectedDevice } from './selectedDevice.ts'
import type { KeyboardSession, MouseSession, Session } from './session.ts'
import * as tests from './switchTests.ts'
import { startSystemInformation, stopSystemInformation } from './systemInformation.ts'
import { setOLEDWeather } from './weather.ts'

const anyDevice = (session: Session): Session => session
const keyboard = (session: Session): KeyboardSession | undefined => (session.isKeyboard() ? session : undefined)
const mouse = (session: Session): MouseSession | undefined => (session.isMouse() ? session : undefined)
const magnetic = (session: Session) =>
  session.device.deviceType.otherSetting?.magnetism ? keyboard(session) : undefined

/**
 * Everything that a user can do with the selected device. Each operation is a function of a `Session`, in the file of
 * its kind. Here it answers true when the device took it and is still selected: what is made of several ends at a false.
 */
export class DeviceStore extends SelectedDevice {
  /** The page samples the music or the screen itself, in place of the device service. */
  isMusicNative = false
  isScreenNative = false

  constructor() {
    super()
    this.observeFields()
  }

  /** Makes an operation of the store, for the kind of device that it serves. */
  #on<Served, Args extends unknown[]>(
    kind: (session: Session) => Served | undefined,
    operation: (session: Served, ...args: Args) => Promise<boolean | undefined>,
  ) {
    return async (...args: Args): Promise<boolean> => {
      const { session } = this
      if (!session) {
        storeRegistry.toastStore.setErr(res.text.当前未检测到设备())
        return false
      }
      // A look may take away what it changes. Otherwise it begins at once: the device may be left in the next moment.
      const { looking } = session
      if (looking) await session.busy('look', () => looking)
      const served = kind(session)
      return !!served && !!(await operation(served, ...args)) && !session.isOver
    }
  }

  /** For what is no mistake without a device. */
  async #ifSelected(operation: (session: Session) => unknown): Promise<void> {
    if (this.session) await operation(this.session)
  }

  /** Before an edit is worked out from what is shown. False when the device can't be read, or is left. */
  untilSure = async (): Promise<boolean> => {
    const { session } = this
    return !!session && (await session.inTurn('untilSure', () => ensureLoaded(session))) && !session.isOver
  }

  loadCurrentConfig = this.#on(anyDevice, loadCurrentConfig)
  setCurrentProfile = this.#on(anyDevice, setCurrentProfile)
  setCurrentFnIndex = this.#on(keyboard, (session, fnIndex: number) => showLayer(session, { fnIndex }))
  setIsFnMode = this.#on(keyboard, (session, isFnMode: boolean) => showLayer(session, { isFnMode }))
  setCurrentConfig = this.#on(anyDevice, profiles.setCurrentConfig)
  createNewConfigToCurrentAndSave = this.#on(anyDevice, profiles.createNewConfigToCurrentAndSave)
  leaveUsersProfile = () => this.#ifSelected(profiles.leaveUsersProfile)
  replaceUsersProfile = (userId: number) => this.#ifSelected((session) => profiles.replaceUsersProfile(session, userId))
  returnToUsersProfile = () => this.#ifSelected(profiles.returnToUsersProfile)
  renameCurrentConfig = ({ name }: Pick<Profile, 'name'>) => this.#ifSelected((session) => session.rename(name))
  setKeyConfig = this.#on(anyDevice, keys.setKeyConfig)
  setKeyConfigSimple = this.#on(anyDevice, keys.setKeyConfigSimple)
  setReset = this.#on(anyDevice, setReset)

  setLightSetting = this.#on(anyDevice, lighting.setLightSetting)
  setSLEDParam = this.#on(keyboard, lighting.setSLEDParam)
  getLightPic = () => this.#ifSelected((session) => session.isKeyboard() && lighting.getLightPic(session))
  setLightPic = this.#on(keyboard, lighting.setLightPic)
  setLightPicSimple = this.#on(keyboard, lighting.setLightPicSimple)
  saveLightPic = () => this.#ifSelected(lighting.saveLightPic)
  getLightLocal = (effect: string) => this.currentDev && getLightLocal(this.currentDev.deviceType, effect)

  startLight = () => this.#ifSelected(startLight)
  silence = async (): Promise<() => Promise<void>> => (this.session ? silence(this.session) : async () => {})
  setIsMusicNative = (on: boolean): Promise<void> => {
    this.isMusicNative = on
    return this.#ifSelected(restartLight)
  }
  setIsScreenNative = (on: boolean): Promise<void> => {
    this.isScreenNative = on
    return this.#ifSelected(restartLight)
  }

  setOledEffect = this.#on(keyboard, screens.setOledEffect)
  setOLEDClock = this.#on(keyboard, screens.setOLEDClock)
  setOLEDLanguage = this.#on(keyboard, screens.setOLEDLanguage)
  setOLEDGIFOption = this.#on(keyboard, screens.setOLEDGIFOption)
  setOLEDWeather = this.#on(keyboard, setOLEDWeather)
  setTFTLCDData = this.#on(keyboard, screens.setTFTLCDData)
  getTFTLCDDataRGBImg = this.#on(keyboard, screens.getTFTLCDDataRGBImg)
  setTFTLCDDataRGBImg = this.#on(keyboard, screens.setTFTLCDDataRGBImg)
  setUserGifStart = this.#on(keyboard, screens.setUserGifStart)
  setUserGif = this.#on(keyboard, screens.setUserGif)
  startSystemInformation = () => this.#ifSelected((session) => session.isKeyboard() && startSystemInformation(session))
  stopSystemInformation = () => this.#ifSelected(stopSystemInformation)

  setMagnetismMode = this.#on(magnetic, switches.setMagnetismMode)
  setOldMagnetismMode = this.#on(magnetic, switches.setOldMagnetismMode)
  setKeyMagnetismMode = this.#on(magnetic, switches.setKeyMagnetismMode)
  /** Views end the reports as they go, also when the last device went before them. */
  setKeyMagnetismReport = async (on: boolean) => !!this.session && this.#on(magnetic, tests.setKeyMagnetismReport)(on)
  endTravelTest = async () => !!this.session && this.#on(magnetic, tests.endTravelTest)()
  startCalibration = this.#on(magnetic, tests.startCalibration)
  setKeyMagnetismCalibrationMaximum = this.#on(magnetic, tests.setKeyMagnetismCalibrationMaximum)
  getMagnetismCalibrationValue = async (): Promise<number[] | undefined> =>
    this.session && magnetic(this.session)?.device.getMagnetismCalibrationValue()

  setReportRate = this.#on(anyDevice, options.setReportRate)
  setDeBounce = this.#on(anyDevice, options.setDeBounce)
  setSleepTime = this.#on(keyboard, options.setSleepTime)
  setAutoOsen = this.#on(keyboard, options.setAutoOsen)
  setMouseParam = this.#on(mouse, options.setMouseParam)
  setDpi = this.#on(mouse, dpi.setDpi)
  setDpiColor = this.#on(mouse, dpi.setDpiColor)
  moveDpiToFront = this.#on(mouse, dpi.moveDpiToFront)
}
