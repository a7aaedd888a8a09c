import { compareStructural } from 'mobx'
import type { KeyMagnetismMode, MagnetismMode } from '../../../contract/profile.ts'
import { findId } from '../../res/findId.ts'
import type { KeyboardDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'
import { isKey } from './keyAssignments.ts'
import { Options } from './options.ts'

/** What a key goes back to when its setting is removed. */
const DEFAULT_SETTING = {
  mode: 'normal',
  option: 'normal',
  all: false,
  travel: 19,
  liftTravel: 19,
  fireLiftTravel: 3,
  firePressTravel: 2,
  fire: false,
  deadZoneTravel: 3.7,
} as const

/** The settings that a setting for all keys leaves: the special behaviours, with its rapid trigger. */
function keptUnder(all: MagnetismMode, settings: MagnetismMode[]): MagnetismMode[] {
  return settings
    .filter(({ mode, option }) => mode === 'normal' && option !== 'normal')
    .map((kept) => {
      if (kept.fire === undefined) return kept
      const next = { ...kept, fire: all.fire }
      if (all.fire && kept.fireLiftTravel !== undefined) next.fireLiftTravel = all.fireLiftTravel
      if (all.fire && kept.firePressTravel !== undefined) next.firePressTravel = all.firePressTravel
      return next
    })
}

/** The settings of a profile after one was given, or taken from a key. */
export function mergeSetting(
  settings: MagnetismMode[],
  setting: MagnetismMode | undefined,
  original: number,
  index?: number,
): MagnetismMode[] {
  if (setting?.mode === 'normal' && setting.option === 'normal' && setting.all) {
    return [...keptUnder(setting, settings), setting]
  }
  if (setting?.option === 'gamepadKey') {
    return [...settings.filter(({ option }) => option !== 'gamepadKey'), setting]
  }
  const at = settings.findIndex(isKey({ original, index }))
  if (at < 0) return setting ? [...settings, setting] : settings
  return settings.toSpliced(at, 1, ...(setting ? [setting] : []))
}

/** Hall-effect switches. The device takes their settings and never gives them back, so they are kept here. */
export class MagneticSwitches extends Options {
  /** Gives a setting to a key or to all; without one the key goes back to its default. */
  setMagnetismMode = async (setting: MagnetismMode | undefined, original: number, index?: number): Promise<void> => {
    const keyboard = this.#magneticKeyboard()
    if (!keyboard) return
    await this.whileBusy('setMagnetismMode', async () => {
      const profile = this.currentProfile
      const layer = this.devConfigList[profile]
      if (!layer) return
      const settings = layer.magnetismModes ?? []
      const next = mergeSetting(settings, setting, original, index)
      if (!compareStructural(next, settings)) {
        const sent = setting ?? { ...DEFAULT_SETTING, original, index }
        if (!(await this.talkTo(keyboard, () => keyboard.setMagnetismMode(sent, profile)))) return
      }
      const isTravel = setting?.mode === 'normal' && setting.option === 'normal'
      if (isTravel && this.keyMagnetismMode && this.keyMagnetismMode.mode !== 'custom') {
        this.keyMagnetismMode = { ...this.keyMagnetismMode, mode: 'custom' }
      }
      this.updateLayer(profile, { magnetismModes: next })
      MagnetismLocalService.setMagnetismsModes(next, findId(keyboard.deviceType), profile)
    })
  }

  /** Live travel reports; they leave no room for streamed colours. */
  setKeyMagnetismReport = async (on: boolean): Promise<void> => {
    const keyboard = this.#magneticKeyboard()
    if (!keyboard) return
    await this.whileBusy('setKeyMagnetismReport', async () => {
      this.magnetisProgress = 0
      if (!(await this.talkTo(keyboard, () => keyboard.setKeyMagnetismReport(on)))) return
      this.keyMagnetismReport = on
      await (on ? this.stopLight() : this.startLight())
    })
  }

  setKeyMagnetismMode = async (mode: KeyMagnetismMode): Promise<void> => {
    const keyboard = this.#magneticKeyboard()
    if (keyboard && (await this.talkTo(keyboard, () => keyboard.setKeyMagnetismMode(mode))))
      this.keyMagnetismMode = { ...mode }
  }

  setKeyMagnetismCalibration = async (on: boolean): Promise<void> => {
    await this.#magneticKeyboard()?.setKeyMagnetismCalibration(on)
  }

  setKeyMagnetismCalibrationMaximum = async (on: boolean): Promise<void> => {
    await this.#magneticKeyboard()?.setKeyMagnetismCalibrationMaximum(on)
  }

  getMagnetismCalibrationValue = async (): Promise<number[] | undefined> =>
    this.#magneticKeyboard()?.getMagnetismCalibrationValue()

  /** After a reset the switches are back at their defaults. */
  protected forgetSwitchSettings(): void {
    for (let profile = 0; profile < this.profileLayers; profile++) {
      MagnetismLocalService.setMagnetismsModes([], findId(this.currentDev?.deviceType), profile)
      this.updateLayer(profile, { magnetismModes: [] })
    }
  }

  #magneticKeyboard(): KeyboardDevice | undefined {
    const keyboard = this.keyboard()
    return keyboard?.deviceType.otherSetting?.magnetism ? keyboard : undefined
  }
}
