/*
 * Holds the USB ids, drivers and series factory that the lists of the qv500 and qv3121 models
 * build on. The driver variants either copy `driver` and add to it or name another class.
 */
import { type ModelName, seriesOf } from './deviceList.ts'
import type { Driver, SingleColourLight } from './driver.ts'

export type Qv500Name = ModelName<'qv500' | 'qv3121'>

export const receiver = { vid: 0x3151, pid: 0x4011 }
export const wired = { vid: 0x3151, pid: 0x4015 }

export const driver: Driver = { class: 'QV500Common' }
/** Models with a receiver. */
export const pair = seriesOf<Qv500Name>({ receiver, wired, driver })

export const tirk: Driver = { class: 'QV500TIRKCommon' }
export const noRgb: Driver = { class: 'QV500NoRgbCommon' }
export const dotScreen: Driver = { class: 'QV500VELKAMORCommon' }

/** With preset colours of the model's own. */
export const presets = (...COMMONCOLOR: number[]): Driver => ({ ...driver, members: { COMMONCOLOR } })

/**
 * For example, `oneColour(3, 'dazzle', 500)` keeps the class `QV500Common` and adds the three
 * values as `singleColour`.
 */
export const oneColour = (
  colour: SingleColourLight['colour'],
  music: SingleColourLight['music'],
  pause: SingleColourLight['pause'],
): Driver => ({ ...driver, singleColour: { colour, music, pause } })
