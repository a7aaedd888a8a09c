/*
 * Gives a mouse its one option, a debounce of 10.
 */
import type { OtherSetting } from '../../contract/device.ts'

export const commonMouseOther: OtherSetting = { deBounce: 10 }
