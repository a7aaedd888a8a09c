import { numToRgb, rgbToNum } from '../../../../utils/rgbNum.ts'
import type { MouseParam } from '../DeviceInterface.ts'
import { word, wordBytes } from './bytes.ts'

const STAGES = 8

/* A list that is cut off is not read: the missing stages would be written back as 0. */

const perStage = <T>(read: (stage: number) => T): T[] => Array.from({ length: STAGES }, (_, stage) => read(stage))

/** Each stage stands there twice, once for each axis; the first one is read. */
export const encodeDpi = (stages: readonly number[]): number[] =>
  stages.slice(0, STAGES).flatMap((dpi) => [...wordBytes(dpi), ...wordBytes(dpi)])

export const decodeDpi = (bytes: ArrayLike<number>): number[] | undefined =>
  bytes.length < 4 * STAGES ? undefined : perStage((stage) => word(bytes, 4 * stage))

export const encodeStageColours = (colours: readonly number[]): number[] =>
  colours.slice(0, STAGES).flatMap((colour) => {
    const { r, g, b } = numToRgb(colour)
    return [r, g, b]
  })

export const decodeStageColours = (bytes: ArrayLike<number>): number[] | undefined =>
  bytes.length < 3 * STAGES
    ? undefined
    : perStage((stage) => rgbToNum(bytes[3 * stage] ?? 0, bytes[3 * stage + 1] ?? 0, bytes[3 * stage + 2] ?? 0))

/** One byte each, in this order; a byte for each stage follows. */
const SENSOR = [
  'xSensitivity',
  'ySensitivity',
  'buttonChange',
  'wheelToButton',
  'buttonToWheel',
  'liftCutOff',
  'angelSnap',
] as const satisfies (keyof MouseParam)[]

export const encodeSensor = (param: MouseParam): number[] => [
  ...SENSOR.map((name) => param[name]),
  ...perStage((stage) => param.DPIStage[stage] ?? 0),
]

export const decodeSensor = (bytes: ArrayLike<number>): MouseParam | undefined =>
  bytes.length < SENSOR.length + STAGES
    ? undefined
    : {
        ...(Object.fromEntries(SENSOR.map((name, at) => [name, bytes[at] ?? 0])) as Omit<MouseParam, 'DPIStage'>),
        DPIStage: perStage((stage) => bytes[SENSOR.length + stage] ?? 0),
      }
