import type { LightSetting, UGifData, UImgData, UImgRGBData } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import type {
  ColorDepth,
  KeyboardDevice,
  Progress,
  ScreenOption,
} from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { setWeatherCity, weatherCity } from '../weatherCity.ts'
import { isMusic, isScreen, isShared } from './lightEffects.ts'
import { Lighting } from './lighting.ts'

const WEATHER_PERIOD = 3_600_000
const SYSTEM_INFO_PERIOD = 1000

/** Replaces a streamed effect, which would leave no room for the system information. */
const QUIET_LIGHT: LightSetting = {
  type: 'LightWave',
  speed: 2,
  option: 'right',
  rgb: 0xb4b4b4,
  value: 4,
  dazzle: true,
}

async function untilIdle(): Promise<void> {
  while (storeRegistry.toastStore.state === 'bussy') await sleep(1000)
}

/** The keyboard's own screen: effects, clock, weather, system information, pictures. */
export class Screens extends Lighting {
  #weatherTimer?: ReturnType<typeof setInterval>
  #systemInfoTimer?: ReturnType<typeof setInterval>
  #systemInfoUnderWay = false

  setOledEffect = async (effect: LightSetting): Promise<void> => {
    const keyboard = this.keyboard()
    if (!keyboard?.deviceType.otherSetting?.screenLight) return
    if (!(await this.talkTo(keyboard, () => keyboard.setOledEffect(effect)))) return
    storeRegistry.otherStore.setCurrentOtherKey(effect, 'screenLight')
    if (isShared(effect)) {
      this.updateConfig({ light: effect })
    } else {
      storeRegistry.musicFollowStore.stop()
      this.blockFlow = true
    }
    if (effect.type === 'LedClock') this.setOLEDClock()
    if (effect.type === 'LedCpu') return this.#startSystemInfo()
    await this.saveCurrentConfig()
    await this.startLight(effect)
  }

  setOLEDClock = async (): Promise<void> => {
    await this.besideKeyboard((keyboard) => keyboard.setOLEDClock())
  }

  setOLEDLanguage = async (on: boolean): Promise<void> => {
    if (await this.onKeyboard((keyboard) => keyboard.setOLEDLanguage(on))) this.isSwitch = on
  }

  /** Looks the city's weather up and shows it; the city is kept for `startWeather`. */
  setOLEDWeather = async (city: string): Promise<void> => {
    const keyboard = this.keyboard()
    if (!keyboard || !city) return
    const { toastStore } = storeRegistry
    const english = Boolean(startInfo().blockCloud)
    await this.doQuietly(async () => {
      const weather = await this.whileBusy('setOLEDWeather', () => desktop().services.weather(city, english))
      if (!weather) return toastStore.setErr(`${city}${res.text.未找到城市()}`)
      toastStore.setInfo(`${weather.city},${res.text.获取该地方的气温是()}${weather.temperature}${english ? '℉' : '℃'}`)
      setWeatherCity(keyboard.deviceType, city)
      if (this.currentDev === keyboard) await this.besideKeyboard(() => keyboard.setOLEDWeather(weather))
    })
  }

  setOLEDSysInfo = async (): Promise<void> => {
    await this.besideKeyboard((keyboard) => keyboard.setOLEDSysInfo())
  }

  setOLEDGIFOption = async (option: ScreenOption): Promise<void> => {
    await this.besideKeyboard((keyboard) => keyboard.setOLEDGIFOption(option))
  }

  /** Each transfer of a picture answers whether the device took it. */
  setTFTLCDData = (img: UImgData, progress?: Progress): Promise<boolean> =>
    this.#send(async (keyboard) => !!keyboard.deviceType.otherSetting?.LED && keyboard.setTFTLCDData(img, progress))

  /** Announces a colour picture; true when the screen is ready for it. */
  getTFTLCDDataRGBImg = (img: UImgRGBData): Promise<boolean> =>
    this.#onColourScreen((keyboard, depth) => keyboard.getTFTLCDDataRGBImg(depth, img))

  setTFTLCDDataRGBImg = (img: UImgRGBData, progress?: Progress): Promise<boolean> =>
    this.#onColourScreen((keyboard, depth) => keyboard.setTFTLCDDataRGBImg(depth, img, progress))

  setUserGifStart = (): Promise<boolean> => this.#send((keyboard) => keyboard.setUserGifStart())

  setUserGif = (frame: UGifData): Promise<boolean> => this.#send((keyboard) => keyboard.setUserGif(frame))

  /** Shows the weather of the stored city where the selected device has a place for it, and refreshes it every hour. */
  startWeather = (): void => {
    clearInterval(this.#weatherTimer)
    if (!this.currentDev?.deviceType.otherSetting?.LED?.weather) return
    this.#sendStoredWeather()
    this.#weatherTimer = setInterval(async () => {
      await untilIdle()
      if (this.blockWeather) await sleep(1000)
      this.#sendStoredWeather()
    }, WEATHER_PERIOD)
  }

  #sendStoredWeather(): void {
    const city = weatherCity(this.currentDev?.deviceType)
    if (city) this.setOLEDWeather(city)
  }

  async #startSystemInfo(): Promise<void> {
    const { light } = this.currentConfig
    if (!light || isMusic(light) || isScreen(light)) await this.setLightSetting(QUIET_LIGHT)
    this.blockSysInfo = false
    clearInterval(this.#systemInfoTimer)
    this.#systemInfoTimer = setInterval(this.#sendSystemInfo, SYSTEM_INFO_PERIOD)
  }

  #sendSystemInfo = async (): Promise<void> => {
    const { otherStore, toastStore } = storeRegistry
    if (!this.currentDev) return clearInterval(this.#systemInfoTimer)
    if (this.blockSysInfo || otherStore.currentOther.screenLight?.type !== 'LedCpu') {
      clearInterval(this.#systemInfoTimer)
      return toastStore.setInfo(res.text.系统信息已停止上传())
    }
    if (this.#systemInfoUnderWay || toastStore.state === 'bussy') return
    this.#systemInfoUnderWay = true
    try {
      await this.setOLEDSysInfo()
    } finally {
      this.#systemInfoUnderWay = false
    }
  }

  async #send(transfer: (keyboard: KeyboardDevice) => Promise<boolean>): Promise<boolean> {
    return (await this.besideKeyboard(transfer)) ?? false
  }

  #onColourScreen(transfer: (keyboard: KeyboardDevice, depth: ColorDepth) => Promise<boolean>): Promise<boolean> {
    return this.#send(async (keyboard) => {
      const depth = keyboard.deviceType.otherSetting?.LED?.isRgb
      return depth ? transfer(keyboard, depth) : false
    })
  }
}
