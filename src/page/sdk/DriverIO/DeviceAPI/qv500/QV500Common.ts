import { CheckSumType } from '../../../../../contract/driver.ts'
import type { LightSetting } from '../../../../../contract/profile.ts'
import { numToRgb } from '../../../../utils/rgbNum.ts'
import { behindHeader, fullReport, isWhole, REPORT_LENGTH, type Report } from '../../usb/report.ts'
import { vendorSleep } from '../../usb/vendorEvents.ts'
import { positionOf } from '../codec/keyMatrix.ts'
import { decodeLight, encodeLight } from '../codec/lightCodec.ts'
import { macroPages } from '../codec/macroPages.ts'
import {
  decodeFastKeys,
  decodePreset,
  encodeFastKeys,
  encodeMagnetism,
  encodePreset,
  pressedShare,
} from '../codec/magnetism.ts'
import { FEA, readId } from '../codec/numbering.ts'
import * as command from '../codec/qv500Numbering.ts'
import type { KeyboardDevice } from '../DeviceInterface.ts'
import type { WriteTraits } from '../inputDevice.ts'
import { screenLights } from '../lights/qv500.ts'
import { sendLaterMusic } from '../music.ts'
import { QV200Common } from '../qv200/QV200Common.ts'
import { screenController, switchController, upgradeController } from '../upgrade/controllers.ts'

const { BIT7, BIT8 } = CheckSumType

/** The pages that a reading of all key positions takes. */
const SENSOR_PAGES = 4

/**
 * The keyboards of the QV500 line. They take single keys and colours, may have magnetic switches, and controllers of
 * their own for those and for a screen.
 */
export class QV500Common extends QV200Common {
  override MACROMAX = 50

  /** Writes a setting that the keyboard then stores, and lets it do so. */
  private store = (bytes: Report): Promise<boolean> => this.set(bytes, { pause: vendorSleep })

  override setKeyConfigSimple: KeyboardDevice['setKeyConfigSimple'] = async (item, layer) =>
    this.setKey(item, { isFn: false, profile: await this.layerOf(layer) }, command.KEYMATRIX_SIMPLE, this.store)

  override setFnKeyConfigSimple: KeyboardDevice['setFnKeyConfigSimple'] = (item, fnLayer) =>
    this.setKey(item, { isFn: true, profile: fnLayer }, command.FN_SIMPLE, this.store)

  override _setMacro = (buffer: Uint8Array, slot: number): Promise<boolean> =>
    this.transfer(async ({ writeFeatureCmd }) => {
      for (const page of macroPages(buffer, slot)) if (!(await writeFeatureCmd(page, BIT7))) return false
      await vendorSleep()
      return true
    })

  override setLightPicSimple: KeyboardDevice['setLightPicSimple'] = async ({ hid, index, rgb }, slot = 0) => {
    const position = positionOf(this.keys, { original: hid, index })
    if (position === undefined) return false
    const { r, g, b } = numToRgb(rgb)
    return this.set(behindHeader([command.USERPIC_SIMPLE, slot, position], [r, g, b]))
  }

  override setMusicFollow: KeyboardDevice['setMusicFollow'] = (levels, start, announce) =>
    sendLaterMusic(this, levels, start, announce)

  /** Whether the keyboard finds out by itself which system it is connected to. */
  override setAutoOsen = (on: boolean): Promise<boolean> => this.set([command.AUTOOSEN, on ? 1 : 0])
  override getAutoOsen = async (): Promise<boolean | undefined> => {
    const reply = await this.ask([readId(command.AUTOOSEN)])
    return reply && Boolean(reply[1])
  }

  override setMagnetismMode: KeyboardDevice['setMagnetismMode'] = async (mode, profile) => {
    const report = encodeMagnetism(mode, await this.layerOf(profile), this.keys)
    return report !== undefined && this.store(report)
  }

  override setKeyMagnetismReport = (on: boolean): Promise<boolean> => this.switchMode(command.MAGNETISM_REPORT, on)

  override setKeyMagnetismMode: KeyboardDevice['setKeyMagnetismMode'] = (mode) => this.store(encodePreset(mode))
  override getKeyMagnetismMode: KeyboardDevice['getKeyMagnetismMode'] = async () => {
    const reply = await this.ask([readId(command.KEY_MAGNETISM_MODE)])
    return reply && decodePreset(reply)
  }

  override setKeyMagnetismFast: KeyboardDevice['setKeyMagnetismFast'] = async (slots) => {
    const report = encodeFastKeys(slots, this.keys)
    return report !== undefined && this.set(report)
  }
  override getKeyMagnetismFast: KeyboardDevice['getKeyMagnetismFast'] = async () => {
    const reply = await this.ask([readId(command.MAGNETISM_FAST)])
    return reply && decodeFastKeys(reply, this.keys)
  }

  override getMagnetismCalibrationValue: KeyboardDevice['getMagnetismCalibrationValue'] = async () => {
    const bottom = await this.sensorReadings(readId(FEA.MAGNETISM_CALMAX))
    const rest = bottom && (await this.sensorReadings(readId(FEA.MAGNETISM_CAL)))
    return rest && pressedShare(bottom, rest)
  }

  /** Without any waits: the page asks for them a hundred times a second. */
  private sensorReadings(request: number): Promise<Uint8Array | undefined> {
    return this.transfer(async ({ commonNoSleepFeature }) => {
      const readings = new Uint8Array(SENSOR_PAGES * REPORT_LENGTH)
      for (let page = 0; page < SENSOR_PAGES; page++) {
        const reply = await commonNoSleepFeature(fullReport([request, page]), BIT7)
        if (!isWhole(reply)) return undefined
        readings.set(reply.subarray(0, REPORT_LENGTH), page * REPORT_LENGTH)
      }
      return readings
    })
  }

  /** What follows a change of the screen's effect. */
  protected screenPause: WriteTraits['pause'] = vendorSleep

  override setOledEffect = (setting: LightSetting): Promise<boolean> => {
    const report = encodeLight(screenLights, this, command.OLEDEFFECT, setting)
    return this.set(report, { check: BIT8, delay: 500, pause: this.screenPause })
  }

  override getOledEffect = async (): Promise<LightSetting | undefined> => {
    const reply = await this.ask([readId(command.OLEDEFFECT)])
    return reply && decodeLight(screenLights, this, reply)
  }

  override setOLEDGIFOption: KeyboardDevice['setOLEDGIFOption'] = ({ option, light }) =>
    this.set([command.OLED_GIFOPTION, option + 16 * light])

  override getOLEDversion = (): Promise<number | undefined> => this.controllerVersion(command.OLED_VERSION)
  override oledUpgrade: KeyboardDevice['oledUpgrade'] = (file, progress) =>
    upgradeController(this, screenController, file, progress)
  override mledUpgrade: KeyboardDevice['mledUpgrade'] = (file, progress) =>
    upgradeController(this, switchController, file, progress)
}
