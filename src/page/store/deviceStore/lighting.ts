import type { LightSetting, UserPicItem } from '../../../contract/profile.ts'
import { startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { macSleep, sleep } from '../../unitys/timeFunc.ts'
import { painted } from '../pictures/keyColours.ts'
import { storeRegistry } from '../registry.ts'
import { ColourStreams } from './colourStreams.ts'
import { effectLabels, isMusic, isScreen, isShared, type Labels, optionLabels } from './lightEffects.ts'

const MAC_PAUSE = 500

/** The keyboard's lights: main effect, side light, per-key picture, and what each effect last looked like. */
export class Lighting extends ColourStreams {
  static #isFormal = false

  static get lightNameMap(): Labels {
    return effectLabels(Lighting.#isFormal, startInfo().platform === 'darwin')
  }

  static get optionNameMap(): Labels {
    return optionLabels()
  }

  /** For the rest of the run, effects have the names of formal menus. */
  setFormalLightName = (): void => {
    Lighting.#isFormal = true
  }

  getLightSetting = async (): Promise<void> => {
    if (!this.checkDev()) return
    await this.whileBusy('getLightSetting', async () => {
      const shown = this.currentConfig.light
      await this.stopLight()
      if (!shown || isMusic(shown) || isScreen(shown)) await sleep(500)
    })
    const light = await this.onDevice((device) => device.getLightSetting())
    if (!light) return
    this.updateConfig({ light })
    if (light.type === 'LightUserPicture') this.getLightPic()
    if (isScreen(light)) await storeRegistry.screenStore.getScreenArr()
    if (isShared(light)) await this.getSLEDParam()
    await this.saveCurrentConfig()
    await this.startLight()
  }

  setLightSetting = async (light: LightSetting): Promise<void> => {
    if (this.blockSetLight) return storeRegistry.toastStore.setInfo(res.text.灯效关闭请开启后切换())
    if (!this.checkDev()) return
    await this.stopLight()
    if (!(await this.onDevice((device) => device.setLightSetting(light)))) return this.startLight()
    await this.whileBusy('setLightSetting', async () => {
      this.updateConfig({ light })
      if (light.type === 'LightUserPicture' && light.option) {
        await macSleep(MAC_PAUSE)
        await this.getLightPic()
      }
      if (isMusic(light) || isScreen(light)) {
        this.updateConfig({ logoLight: light })
        storeRegistry.otherStore.setCurrentOtherKey(light, 'screenLight')
      }
      if (!isShared(light)) {
        // The device may change its other lights with the main effect.
        await macSleep(MAC_PAUSE)
        await this.getSLEDParam()
        await this.getOledEffect()
      }
      await this.saveCurrentConfig()
      await this.startLight(light)
    })
  }

  getSLEDParam = async (): Promise<void> => {
    const keyboard = this.keyboard()
    if (!keyboard?.deviceType.logoLayout) return
    const logoLight = await this.talkTo(keyboard, () => keyboard.getSLEDParam())
    if (logoLight) await this.keep({ logoLight })
  }

  setSLEDParam = async (light: LightSetting): Promise<void> => {
    if (this.blockSetLight) return storeRegistry.toastStore.setInfo(res.text.灯带关闭请开启后切换())
    const keyboard = this.keyboard()
    if (!keyboard?.deviceType.logoLayout || !(await this.talkTo(keyboard, () => keyboard.setSLEDParam(light)))) return
    await this.keep(isShared(light) ? { logoLight: light, light } : { logoLight: light })
    await this.startLight(light)
  }

  getOledEffect = async (): Promise<void> => {
    const keyboard = this.keyboard()
    if (!keyboard?.deviceType.otherSetting?.screenLight) return
    storeRegistry.otherStore.setCurrentOtherKey(
      await this.talkTo(keyboard, () => keyboard.getOledEffect()),
      'screenLight',
    )
  }

  getLightPic = async (): Promise<void> => {
    if (this.blockSetLight) return storeRegistry.toastStore.setInfo(res.text.灯带关闭请开启后切换())
    const lightPic = await this.onKeyboard((keyboard) => keyboard.getLightPic())
    if (lightPic) this.updateConfig({ lightPic })
  }

  setLightPic = async (lightPic: UserPicItem[]): Promise<void> => {
    if (await this.onKeyboard((keyboard) => keyboard.setLightPic(lightPic))) await this.keep({ lightPic })
  }

  /** Writes the colour of one key. */
  setLightPicSimple = async (item: UserPicItem, profile: number): Promise<void> => {
    if (!(await this.onKeyboard((keyboard) => keyboard.setLightPicSimple(item, profile)))) return
    const { lightPic } = this.currentConfig
    await this.keep({ lightPic: lightPic && painted(lightPic, [item]) })
  }

  /** The setting last used with an effect on this device. */
  getLightLocal = (type: string): LightSetting | undefined => {
    const stored = localStorage.getItem(this.#memoryKey(type))
    return stored ? JSON.parse(stored) : undefined
  }

  setLightLocal = (light: LightSetting): void =>
    localStorage.setItem(this.#memoryKey(light.type), JSON.stringify(light))

  removeLightLocal = (): void => {
    for (const { type } of this.currentDev?.deviceType.layout?.light.types ?? []) {
      localStorage.removeItem(this.#memoryKey(type))
    }
  }

  #memoryKey(type: string): string {
    return `${this.currentDev?.deviceType.id}&${type}`
  }
}
