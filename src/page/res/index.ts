import { 键鼠坐标 } from '../../catalogue/boards/deviceBoard.ts'
import { img } from './img.ts'
import { regexp } from './regexp.ts'
import { string, text } from './string/index.ts'
import { HidMapping } from './映射.ts'

/** Everything that views, stores and device classes show or look up. */
export const res = { text, string, img, 键鼠坐标, regexp, 映射: HidMapping }
