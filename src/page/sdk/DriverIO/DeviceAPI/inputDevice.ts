import { defaultMatrix } from '../../../../catalogue/boards/deviceBoard.ts'
import type { Driver } from '../../../../catalogue/models/driver.ts'
import { CheckSumType } from '../../../../contract/driver.ts'
import type { LightSetting } from '../../../../contract/profile.ts'
import { getDevLayer } from '../../../utils/getDevLayer.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { fullReport, type Report } from '../usb/report.ts'
import { word } from './codec/bytes.ts'
import { decodeLight, encodeLight, type LightCodes, type LightTable } from './codec/lightCodec.ts'
import { FEA, type Numbering, readId } from './codec/numbering.ts'
import { reportRateCode, reportRateOf } from './codec/settings.ts'
import { KeyLayers } from './keyLayers.ts'

/** How one report is written: its check, the wait before it, and the time that the firmware needs after it. */
export interface WriteTraits {
  check?: CheckSumType
  delay?: number
  pause?: number | (() => Promise<void>)
}

/** The settings that keyboards and mice have in common. */
export abstract class InputDevice extends KeyLayers implements LightCodes {
  protected abstract FEA_CMD: Numbering
  /** The check of setting reports. */
  protected abstract settingCheck: CheckSumType
  /** The check of the request for the main light. */
  protected abstract lightCheck: CheckSumType
  /** Milliseconds that the firmware needs after a long command. */
  BIGCMDDELAY = 0
  /** Milliseconds that a switch of the profile takes, and a reset. */
  protected profilePause = 0
  protected resetPause = 0

  abstract DAZZLE: number
  abstract NORMAL: number
  abstract COMMONCOLOR: readonly number[]
  abstract MAXSPEED: number
  protected abstract lights: LightTable
  protected abstract lightTraits(): WriteTraits

  /** Takes over what sets a model of the catalogue apart from its class. */
  asModel({ members = {} }: Driver): this {
    this.defaultMatrix = defaultMatrix(this.deviceType.name)
    this.DAZZLE = members.DAZZLE ?? this.DAZZLE
    this.NORMAL = members.NORMAL ?? this.NORMAL
    this.COMMONCOLOR = members.COMMONCOLOR ?? this.COMMONCOLOR
    return this
  }

  /** Writes one report, and lets the firmware have its time once it is accepted. */
  protected set(bytes: Report, { check = this.settingCheck, delay, pause }: WriteTraits = {}): Promise<boolean> {
    return this.transfer(async ({ writeFeatureCmd }) => {
      const written = await writeFeatureCmd(fullReport(bytes), check, delay)
      if (written && pause) await (typeof pause === 'number' ? sleep(pause) : pause())
      return written
    })
  }

  /** Begins or ends a mode in which a keyboard doesn't type. However the page goes, the mode goes with it. */
  protected switchMode(command: number, on: boolean, check = this.settingCheck): Promise<boolean> {
    return this.transfer(async ({ sendAtParting, writeFeatureCmd }) => {
      if (on) await sendAtParting(fullReport([command, 0]), check)
      return writeFeatureCmd(fullReport([command, on ? 1 : 0]), check)
    })
  }

  protected ask(bytes: Report, check: CheckSumType = this.settingCheck): Promise<Uint8Array | undefined> {
    return this.commonFeature(fullReport(bytes), check)
  }

  getFirmwareVersion = async (): Promise<number | undefined> => {
    const reply = await this.ask([FEA.VERSION])
    return reply && word(reply, 1)
  }

  setReSet = async (): Promise<boolean> => {
    // A reset whose answer never comes may have been carried out all the same.
    this.forgetKeys()
    const reset = await this.set([this.FEA_CMD.RESET], { pause: this.resetPause })
    if (reset) this.setReDataReSet()
    return reset
  }

  setReportRate = async (rate: number): Promise<boolean> =>
    this.set([this.FEA_CMD.REPORT, await this.layerOf(), reportRateCode(rate)], { pause: this.BIGCMDDELAY })

  getReportRate = async (): Promise<number | 'err' | undefined> => {
    const reply = await this.ask([readId(this.FEA_CMD.REPORT), await this.layerOf()])
    return reply && reportRateOf(reply[2])
  }

  setCurrentProfile = async (profile = 0): Promise<boolean> => {
    const written = await this.set([this.FEA_CMD.PROFILE, profile], { pause: this.profilePause })
    if (written) this.noteProfile(profile)
    return written
  }

  getCurrentProfile = async (): Promise<number | undefined> => {
    // A device with a single profile may not know the question.
    const only = getDevLayer(this.deviceType.id) > 1 ? undefined : 0
    const profile = (await this.ask([readId(this.FEA_CMD.PROFILE)]))?.[1] ?? only
    if (profile !== undefined) this.noteProfile(profile)
    return profile
  }

  getDeBounce = async (): Promise<number | undefined> =>
    (await this.ask([readId(FEA.DEBOUNCE)], CheckSumType.BIT7))?.[2]

  setLightSetting = (setting: LightSetting): Promise<boolean> =>
    this.set(encodeLight(this.lights, this, this.FEA_CMD.LEDPARAM, setting), this.lightTraits())

  getLightSetting = async (): Promise<LightSetting | undefined> => {
    const reply = await this.ask([readId(this.FEA_CMD.LEDPARAM)], this.lightCheck)
    return reply && decodeLight(this.lights, this, reply)
  }

  hidesBrightness = (effect: string): boolean => this.lights.effects[effect]?.brightness === 'unread'
}
