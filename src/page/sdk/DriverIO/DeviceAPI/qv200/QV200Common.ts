import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import type { Driver, SingleColourLight } from '../../../../../catalogue/models/driver.ts'
import type { SleepRange } from '../../../../../contract/device.ts'
import { CheckSumType } from '../../../../../contract/driver.ts'
import { behindHeader, fullReport } from '../../usb/report.ts'
import { word, wordBytes } from '../codec/bytes.ts'
import type { LightCodes, LightTable } from '../codec/lightCodec.ts'
import { FEA, readId } from '../codec/numbering.ts'
import { encodeOption } from '../codec/settings.ts'
import type { KeyboardDevice, SleepKeyTime } from '../DeviceInterface.ts'
import type { WriteTraits } from '../inputDevice.ts'
import { qv200Lights, qv200SideLights, singleColourLights } from '../lights/qv200.ts'
import { sendMusic } from '../music.ts'
import type { Transfers } from '../pagedKeyboard.ts'
import { QUOR_3098 } from '../quor/QUOR_3098.ts'
import { sendClock, sendLanguage, sendWeather } from './screenTexts.ts'

const { BIT7, BIT8 } = CheckSumType

/** The keyboards of the QV200 line, and the base of the later lines. */
export class QV200Common extends QUOR_3098 {
  override defaultMatrix: readonly number[] = BOARDS.k104.matrix
  override DAZZLE = 8
  override NORMAL = 7
  override COMMONCOLOR: readonly number[] = [0xff0000, 0xff8000, 0xffff00, 0x00ff00, 0x00ffff, 0x0000ff, 0xff00ff]
  override BIGCMDDELAY = 1000
  /** Milliseconds that the firmware needs after a setting. */
  COMMONDELAY = 500
  protected override writesAnyProfile = true
  protected override lights: LightTable = qv200Lights
  protected override sideLights: LightTable = qv200SideLights

  COLOUR: number | undefined
  MUSIC: number | undefined
  private lightPause = this.COMMONDELAY

  override asModel(driver: Driver): this {
    if (driver.singleColour) this.setSingleColour(driver.singleColour)
    return super.asModel(driver)
  }

  /** For a model with lights of one colour: its firmware wants fixed codes in place of the choice of colours. */
  private setSingleColour({ colour, music, pause }: SingleColourLight): void {
    this.DAZZLE = 0
    this.NORMAL = 0
    this.COLOUR = colour
    this.MUSIC = music === 'dazzle' ? undefined : music
    this.lightPause = pause
    this.lights = singleColourLights
  }

  protected override sideCodes(): LightCodes {
    return this
  }

  protected override lightTraits(): WriteTraits {
    return { check: BIT8, delay: 500, pause: this.lightPause }
  }

  protected override transfers(): Transfers {
    return { ...super.transfers(), matrix: { checkByte: true, pause: this.BIGCMDDELAY } }
  }

  override setKeyboardOption: KeyboardDevice['setKeyboardOption'] = async (option) =>
    this.set([this.FEA_CMD.KBOPTION, await this.layerOf(), ...encodeOption(option)])

  override getSleepKeyTime = async (): Promise<SleepKeyTime | undefined> => {
    const reply = await this.ask([readId(FEA.SLEEPTIME)])
    if (!reply) return undefined
    const { sleep_bt, sleep_24 } = this.deviceType.otherSetting ?? {}
    const [time_bt, deepTime_bt] = within(sleep_bt, word(reply, 1), word(reply, 5))
    const [time_24, deepTime_24] = within(sleep_24, word(reply, 3), word(reply, 7))
    return { time_bt, time_24, deepTime_bt, deepTime_24 }
  }

  override setSleepKeyTime = (times: SleepKeyTime): Promise<boolean> => {
    const fields = [times.time_bt, times.time_24, times.deepTime_bt, times.deepTime_24].flatMap(wordBytes)
    return this.set(behindHeader([FEA.SLEEPTIME], fields), { pause: this.COMMONDELAY })
  }

  override setScreen = (colours: ArrayLike<number>): Promise<boolean> =>
    this.set([this.FEA_CMD.WINDOWS, ...Array.from(colours)], { delay: 0 })

  override setMusicFollow: KeyboardDevice['setMusicFollow'] = (levels, start, announce) =>
    sendMusic(this, levels, start, announce)

  override getMLEDversion = (): Promise<number | undefined> => this.controllerVersion(FEA.MLED_VERSION)

  /** The firmware of a controller beside the keyboard's own; 0 where there is none. */
  protected controllerVersion(request: number): Promise<number | undefined> {
    return this.transfer(async ({ writeFeatureCmd, readFeatureCmd }) => {
      const reply = (await writeFeatureCmd(fullReport([request]), BIT7)) ? await readFeatureCmd(100) : undefined
      return reply && (reply[0] === request ? word(reply, 1) : 0)
    })
  }

  override setOLEDLanguage: KeyboardDevice['setOLEDLanguage'] = (on) => sendLanguage(this, on)
  override setOLEDClock: KeyboardDevice['setOLEDClock'] = () => sendClock(this)
  override setOLEDWeather: KeyboardDevice['setOLEDWeather'] = (weather) => sendWeather(this, weather)
}

/** A connection without a range has no sleep; a backlight time of 0 means never. */
function within(range: SleepRange | undefined, time: number, deep: number): [time: number, deep: number] {
  if (!range) return [0, 0]
  const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, 60 * min), 60 * max)
  return [time && clamp(time, range.min, range.max), clamp(deep, range.min_deep, range.max_deep)]
}
