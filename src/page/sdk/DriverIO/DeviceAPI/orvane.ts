import { BOARDS } from '../../../../catalogue/boards/boards.ts'
import type { Driver } from '../../../../catalogue/models/driver.ts'
import { CheckSumType } from '../../../../contract/driver.ts'
import type { LightSetting, UserPicItem } from '../../../../contract/profile.ts'
import { REPORT_LENGTH } from '../usb/report.ts'
import { wordBytes } from './codec/bytes.ts'
import { decodePicture, encodePicture, onOffPicture, type PictureFormat } from './codec/keyPicture.ts'
import { decodeLight, encodeLight, type LightCodes, type LightTable } from './codec/lightCodec.ts'
import { MACRO_LENGTH } from './codec/macroBuffer.ts'
import { musicReport, musicWindow } from './codec/musicReport.ts'
import { FEA, firstNumbering, type Numbering, RAW, readId } from './codec/numbering.ts'
import { matrixPages, matrixRequest } from './codec/pagedReports.ts'
import { decodeOption, encodeOption } from './codec/settings.ts'
import type { Battery, KeyboardDevice, SleepKeyTime } from './DeviceInterface.ts'
import { InputDevice, type WriteTraits } from './inputDevice.ts'
import { firstSideCodes, firstSideLights, orvaneLights } from './lights/orvane.ts'
import { sonixLights } from './lights/sonix.ts'
import { readPages, readRawPackets, writePages, writeRawPackets } from './pageTransfers.ts'
import {
  announceColourPicture,
  sendAnimationFrame,
  sendColourPicture,
  sendPicture,
  sendSystemInfo,
  startAnimation,
} from './screens.ts'
import { upgradeInPlace } from './upgrade/inPlace.ts'

const { BIT7, BIT8, NONE } = CheckSumType

/** A longer matrix is read to its end, but no keyboard takes more than this. */
const MATRIX_PACKETS = 7
const MACRO_PACKETS = MACRO_LENGTH / REPORT_LENGTH

const unsupported = async (): Promise<false> => false
const unanswered = async (): Promise<undefined> => undefined

/**
 * The keyboard of the first firmware line, and the base of every other. A later line sets the members in which it
 * differs; what a line lacks answers false, 0 or nothing.
 */
export class Orvane extends InputDevice implements KeyboardDevice {
  readonly type = 'keyboard'
  defaultMatrix: readonly number[] = BOARDS.orvane.matrix

  protected FEA_CMD: Numbering = firstNumbering
  protected settingCheck: CheckSumType = NONE
  protected lightCheck: CheckSumType = NONE
  protected override profilePause = 500
  /** Milliseconds that the firmware needs after the matrix of an Fn layer. */
  protected fnMatrixPause = 50

  DAZZLE = 7
  NORMAL = 7
  COMMONCOLOR: readonly number[] = []
  MAXSPEED = 5
  protected lights: LightTable = orvaneLights
  protected sideLights: LightTable = firstSideLights
  protected pictureFormat: PictureFormat = onOffPicture
  /** The 64-byte reports of a per-key picture. */
  picsCount = 1

  override asModel(driver: Driver): this {
    if (driver.sonixLight) this.lights = sonixLights(driver.sonixLight)
    this.picsCount = driver.members?.picsCount ?? this.picsCount
    return super.asModel(driver)
  }

  protected sideCodes(): LightCodes {
    return firstSideCodes
  }

  protected lightTraits(): WriteTraits {
    return { check: NONE }
  }

  setKeyboardOption: KeyboardDevice['setKeyboardOption'] = async ({ powerSaveMode, ...option }) =>
    this.set([this.FEA_CMD.KBOPTION, await this.layerOf(), ...encodeOption(option)])

  getKeyboardOption: KeyboardDevice['getKeyboardOption'] = async () => {
    const reply = await this.ask([readId(this.FEA_CMD.KBOPTION), await this.layerOf()])
    return reply && decodeOption(reply.subarray(2))
  }

  setMode: KeyboardDevice['setMode'] = (mode, profile = 0) => this.set([FEA.MODE, profile, mode === 'gaming' ? 1 : 0])

  getMode: KeyboardDevice['getMode'] = async (profile = 0) => {
    const reply = await this.ask([readId(FEA.MODE), profile])
    return reply && (reply[2] ? 'gaming' : 'normal')
  }

  getBattery = async (): Promise<Battery | undefined> => {
    const reply = await this.ask([FEA.BATTERY], BIT7)
    const [, battery = 0, state = 0] = reply ?? []
    return reply && { battery, status: state === 0 ? 'uncharging' : state === 1 ? 'charging' : 'full' }
  }

  setDeBounce = (value: number): Promise<boolean> => this.set([FEA.DEBOUNCE, 0, value], { check: BIT7, pause: 500 })

  getSleepKeyTime = async (): Promise<SleepKeyTime | undefined> => ({
    time_bt: 120,
    time_24: 120,
    deepTime_bt: 1680,
    deepTime_24: 1680,
  })
  setSleepKeyTime = async (_times: SleepKeyTime): Promise<boolean> => true

  setSLEDParam = (setting: LightSetting): Promise<boolean> =>
    this.set(encodeLight(this.sideLights, this.sideCodes(), FEA.SIDE_LIGHT, setting), {
      check: BIT8,
      delay: 500,
      pause: 500,
    })

  getSLEDParam = async (): Promise<LightSetting | undefined> => {
    const reply = await this.ask([readId(FEA.SIDE_LIGHT)], BIT7)
    return reply && decodeLight(this.sideLights, this.sideCodes(), reply)
  }

  setMusicFollow: KeyboardDevice['setMusicFollow'] = (levels, start) =>
    this.set(musicReport(this.FEA_CMD.AUDIO, musicWindow(levels, start)), { check: BIT7 })

  setScreen = (colours: ArrayLike<number>): Promise<boolean> =>
    this.set([this.FEA_CMD.WINDOWS, ...Array.from(colours)], { check: BIT7 })

  _setKeyConfig = (matrix: Uint8Array, layer: number): Promise<boolean> =>
    writeRawPackets(this, [RAW.MATRIX, layer, ...wordBytes(MATRIX_PACKETS * REPORT_LENGTH)], matrix, MATRIX_PACKETS)

  protected _getKeyMatrix(layer: number): Promise<Uint8Array | undefined> {
    const packets = this.defaultMatrix.length / REPORT_LENGTH
    return readRawPackets(this, [readId(RAW.MATRIX), layer], packets, { delay: packets > MATRIX_PACKETS ? 10 : 100 })
  }

  _setFnKeyConfig = (matrix: Uint8Array, fnLayer: number): Promise<boolean> =>
    writePages(
      this,
      { ...matrixPages(FEA.FN_MATRIX, matrix), checkByte: true, pause: this.fnMatrixPause },
      fnLayer,
      matrix,
    )

  protected _getFnKeyMatrix(fnLayer: number): Promise<Uint8Array | undefined> {
    return readPages(this, matrixRequest(FEA.FN_MATRIX, this.defaultMatrix, BIT7), fnLayer)
  }

  _setMacro = (buffer: Uint8Array, slot: number): Promise<boolean> => this.writeMacroPackets(buffer, slot)

  protected writeMacroPackets = (buffer: Uint8Array, slot: number, check?: CheckSumType): Promise<boolean> =>
    writeRawPackets(this, [RAW.MACRO, slot, ...wordBytes(MACRO_LENGTH)], buffer, MACRO_PACKETS, check)

  protected readMacroSlot(slot: number): Promise<Uint8Array | undefined> {
    return readRawPackets(this, [readId(RAW.MACRO), slot], MACRO_PACKETS)
  }

  setLightPic = (items: UserPicItem[]): Promise<boolean> => this._setLightPic(this.pictureOf(items))

  getLightPic = async (): Promise<UserPicItem[] | undefined> => {
    const picture = await this._getLightPic()
    return picture && decodePicture(this.pictureFormat, this.keys, picture)
  }

  pictureAsHeld = (items: UserPicItem[]): UserPicItem[] =>
    decodePicture(this.pictureFormat, this.keys, this.pictureOf(items))

  private pictureOf(items: UserPicItem[]): Uint8Array {
    return encodePicture(this.pictureFormat, this.keys, items, REPORT_LENGTH * this.picsCount)
  }

  _setLightPic = (picture: Uint8Array): Promise<boolean> => writeRawPackets(this, [RAW.PICTURE, 0, 20, 0], picture, 1)

  _getLightPic = (): Promise<Uint8Array | undefined> => readRawPackets(this, [readId(RAW.PICTURE)], 1, { check: BIT7 })

  setKeyMagnetismCalibration = (on: boolean): Promise<boolean> => this.switchMode(FEA.MAGNETISM_CAL, on, BIT7)
  setKeyMagnetismCalibrationMaximum = (on: boolean): Promise<boolean> => this.switchMode(FEA.MAGNETISM_CALMAX, on, BIT7)

  setTFTLCDData: KeyboardDevice['setTFTLCDData'] = (img, progress) => sendPicture(this, img, progress)
  getTFTLCDDataRGBImg: KeyboardDevice['getTFTLCDDataRGBImg'] = (depth, img) => announceColourPicture(this, depth, img)
  setTFTLCDDataRGBImg: KeyboardDevice['setTFTLCDDataRGBImg'] = (depth, img, progress) =>
    sendColourPicture(this, depth, img, progress)
  setOLEDSysInfo: KeyboardDevice['setOLEDSysInfo'] = () => sendSystemInfo(this)
  setUserGifStart: KeyboardDevice['setUserGifStart'] = () => startAnimation(this)
  setUserGif: KeyboardDevice['setUserGif'] = (frame) => sendAnimationFrame(this, frame)

  upgrade: KeyboardDevice['upgrade'] = (file, progress) => upgradeInPlace(this, file, progress)

  setOLEDLanguage: KeyboardDevice['setOLEDLanguage'] = unsupported
  setOLEDClock: KeyboardDevice['setOLEDClock'] = unsupported
  setOLEDWeather: KeyboardDevice['setOLEDWeather'] = unsupported
  setOLEDGIFOption: KeyboardDevice['setOLEDGIFOption'] = unsupported
  setOledEffect: KeyboardDevice['setOledEffect'] = unsupported
  getOledEffect: KeyboardDevice['getOledEffect'] = unanswered
  getOLEDversion: KeyboardDevice['getOLEDversion'] = async () => 0
  oledUpgrade: KeyboardDevice['oledUpgrade'] = unsupported
  setKeyConfigSimple: KeyboardDevice['setKeyConfigSimple'] = unsupported
  setFnKeyConfigSimple: KeyboardDevice['setFnKeyConfigSimple'] = unsupported
  setLightPicSimple: KeyboardDevice['setLightPicSimple'] = unsupported
  setAutoOsen: KeyboardDevice['setAutoOsen'] = unsupported
  getAutoOsen: KeyboardDevice['getAutoOsen'] = unsupported
  getMLEDversion: KeyboardDevice['getMLEDversion'] = unanswered
  mledUpgrade: KeyboardDevice['mledUpgrade'] = unsupported
  setMagnetismMode: KeyboardDevice['setMagnetismMode'] = unsupported
  setKeyMagnetismReport: KeyboardDevice['setKeyMagnetismReport'] = unsupported
  getMagnetismCalibrationValue: KeyboardDevice['getMagnetismCalibrationValue'] = unanswered
  setKeyMagnetismMode: KeyboardDevice['setKeyMagnetismMode'] = unsupported
  getKeyMagnetismMode: KeyboardDevice['getKeyMagnetismMode'] = unanswered
  setKeyMagnetismFast: KeyboardDevice['setKeyMagnetismFast'] = unsupported
  getKeyMagnetismFast: KeyboardDevice['getKeyMagnetismFast'] = unanswered
}
