import { arrTo16 } from '../../../../catalogue/keyValue.ts'
import { specialFunctionMap } from '../../../res/映射.ts'

/** The values of the two Fn keys, which can't be given another function. */
export const FN = arrTo16(specialFunctionMap.fn)
export const RIGHT_FN = arrTo16(specialFunctionMap.r_FN)

/** The value of a display among the keys of a layout. */
export const DISPLAY = -1
