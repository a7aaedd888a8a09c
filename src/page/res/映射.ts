import { arrTo16, type HidCode } from '../../catalogue/keyValue.ts'
import { MouseKey } from '../../contract/profile.ts'
import { startInfo } from '../desktop.ts'
import { currentLanguage } from './string/language.ts'

export interface KeyRow {
  /** The label. */
  value: string
  /** The scan code that a global input hook reports. */
  scanCode?: number
  hidCode: HidCode
  /** The browser's key code. */
  keyCode?: number
}

type Row = [value: string, scanCode: number | undefined, hidCode: HidCode, keyCode?: number]

const rows = (table: Row[]): readonly KeyRow[] =>
  table.map(([value, scanCode, hidCode, keyCode]) => ({ value, scanCode, hidCode, keyCode }))

/** Every key that the editors know, in the order in which they list them. A lookup takes the first row that fits. */
export const keyCodeTable = rows([
  ['`', 41, 53, 192],
  ['1', 2, 30, 49],
  ['2', 3, 31, 50],
  ['3', 4, 32, 51],
  ['4', 5, 33, 52],
  ['5', 6, 34, 53],
  ['6', 7, 35, 54],
  ['7', 8, 36, 55],
  ['8', 9, 37, 56],
  ['9', 10, 38, 57],
  ['0', 11, 39, 48],
  ['-', 12, 45, 189],
  ['=', 13, 46, 187],
  ['__¥', 125, 137],
  ['BackSpace', 14, 42, 8],
  ['Tab', 15, 43, 9],
  ['Q', 16, 20, 81],
  ['W', 17, 26, 87],
  ['E', 18, 8, 69],
  ['R', 19, 21, 82],
  ['T', 20, 23, 84],
  ['Y', 21, 28, 89],
  ['U', 22, 24, 85],
  ['I', 23, 12, 73],
  ['O', 24, 18, 79],
  ['P', 25, 19, 80],
  ['[', 26, 47, 219],
  [']', 27, 48, 221],
  ['\\', 43, 49, 220],
  ['Caps Lock', 58, 57, 20],
  ['A', 30, 4, 65],
  ['S', 31, 22, 83],
  ['D', 32, 7, 68],
  ['F', 33, 9, 70],
  ['G', 34, 10, 71],
  ['H', 35, 11, 72],
  ['J', 36, 13, 74],
  ['K', 37, 14, 75],
  ['L', 38, 15, 76],
  [';', 39, 51, 186],
  ["'", 40, 52, 222],
  ['__]', 43, 50],
  ['Enter', 28, 40, 13],
  ['Shift', 42, 225, 16],
  ['L_\\', 86, 100, 226],
  ['Z', 44, 29, 90],
  ['X', 45, 27, 88],
  ['C', 46, 6, 67],
  ['V', 47, 25, 86],
  ['B', 48, 5, 66],
  ['N', 49, 17, 78],
  ['M', 50, 16, 77],
  [',', 51, 54, 188],
  ['.', 52, 55, 190],
  ['/', 53, 56, 191],
  ['__\\', 115, 135],
  ['r_Shift', 54, 229, 16],
  ['Ctrl', 29, 224, 17],
  ['Alt', 56, 226, 18],
  ['(space)', 57, 44, 32],
  ['r_Alt', 0x0e38, 230, 18],
  ['r_Ctrl', 0x0e1d, 228, 17],
  ['Insert', 0xee52, 73, 45],
  ['Delete', 0xee53, 76, 46],
  ['←', 0xee4b, 80, 37],
  ['Home', 0xee47, 74, 36],
  ['End', 0xee4f, 77, 35],
  ['↑', 0xee48, 82, 38],
  ['↓', 0xee50, 81, 40],
  ['Page\nUp', 0xee49, 75, 33],
  ['Page\nDown', 0xee51, 78, 34],
  ['→', 0xee4d, 79, 39],
  ['Num\nLock', 69, 83, 144],
  ['num_7', 71, 95, 103],
  ['num_Home', 0x0e47, 74],
  ['num_4', 75, 92, 100],
  ['num_←', 0xe04b, 80, 37],
  ['num_1', 79, 89, 97],
  ['num_End', 0x0e4f, 77, 0],
  ['num_/', 0x0e35, 84, 111],
  ['num_8', 72, 96, 104],
  ['num_↑', 0xe048, 82, 38],
  ['num_5', 76, 93, 101],
  ['num_2', 80, 90, 98],
  ['num_↓', 0xe050, 81, 40],
  ['num_0', 82, 98, 96],
  ['num_*', 55, 85, 106],
  ['num_9', 73, 97, 105],
  ['num_Pgup', 0x0e49, 75, 33],
  ['num_6', 77, 94, 102],
  ['num_→', 0xe04d, 79, 39],
  ['num_3', 81, 91, 99],
  ['num_Pgdn', 0x0e51, 78, 34],
  ['num_.', 83, 99, 110],
  ['num_-', 74, 86, 109],
  ['num_+', 78, 87, 107],
  ['num_Enter', 0x0e1c, 88, 13],
  ['Esc', 1, 41, 27],
  ['F1', 59, 58, 112],
  ['F2', 60, 59, 113],
  ['F3', 61, 60, 114],
  ['F4', 62, 61, 115],
  ['F5', 63, 62, 116],
  ['F6', 64, 63, 117],
  ['F7', 65, 64, 118],
  ['F8', 66, 65, 119],
  ['F9', 67, 66, 120],
  ['F10', 68, 67, 121],
  ['F11', 87, 68, 122],
  ['F12', 88, 69, 123],
  ['Print\nScreen', 0x0e37, 70, 44],
  ['Scroll\nLock', 70, 71, 145],
  ['Pause', 0x0e45, 72, 19],
  ['Win', 0x0e5b, 227, 91],
  ['r_Win', 0x0e5c, 231, 92],
  ['(Application)', undefined, 101, 93],
  ['', 123, 139],
  ['', 121, 138],
  ['', 112, 136],
  ['fn', 0, 0x0a010000],
  ['Calculator', undefined, 0x03009201],
  ['U-', undefined, 0x0300ea00],
  ['U+', undefined, 0x0300e900],
  ['Mute', undefined, 0x0300e200],
  ['Play', undefined, 0x0300cd00],
  ['narrow', undefined, 0x0000e32d],
  ['enlarge', undefined, 0x0000e32e],
  ['Prev', undefined, 0x0300b600],
  ['Next', undefined, 0x0300b500],
  ['', -1, -1],
])

/** The keys that a Japanese keyboard labels in its own way. */
export const jisKeyCodeTable = rows([
  ['半角/全角', 41, 53, 243],
  ['半角/全角', 41, 53, 244],
  ['^', 13, 46, 222],
  ['@', 26, 47, 192],
  ['[', 27, 48, 219],
  [':', 40, 52, 186],
  [']', 43, 50, 221],
  ['無変換', 123, 139, 29],
  ['変換', 121, 138, 28],
  ['￥', 125, 137, 220],
  ['カナ/かな', 112, 136],
  ['_＼', 115, 135, 226],
  [';', 39, 51, 187],
  ['\\', 43, 49, 220],
  ['`', 41, 53, 223],
  ['Enter', 28, 40, 13],
])

/** The usages that take label and key code from the Japanese table while the interface is in Japanese. */
const JIS_USAGES = new Set([46, 47, 48, 40, 52, 53, 50, 139, 138, 137, 136, 135])

/** The keys of an ISO or Japanese board, which the editors offer on no other. */
const REGIONAL_USAGES = new Set([137, 50, 135, 100])

const jisRow = (hidCode: HidCode): KeyRow | undefined =>
  currentLanguage() === '日语' && JIS_USAGES.has(hidCode)
    ? jisKeyCodeTable.find((row) => row.hidCode === hidCode)
    : undefined

export const HidMapping = {
  /** Key code 0 is what the browser gives for a key that it does not know. */
  keyCodeMapHIDCode(keyCode: number | undefined): HidCode | undefined {
    if (!keyCode) return undefined
    const jis = currentLanguage() === '日语' ? jisKeyCodeTable.find((row) => row.keyCode === keyCode) : undefined
    return (jis ?? keyCodeTable.find((row) => row.keyCode === keyCode))?.hidCode
  },

  scanCodeMapHIDCode(scanCode: number | undefined): HidCode | undefined {
    return scanCode === undefined ? undefined : keyCodeTable.find((row) => row.scanCode === scanCode)?.hidCode
  },

  hidCodeMapKeyName(hidCode: HidCode): string | undefined {
    return (jisRow(hidCode) ?? keyCodeTable.find((row) => row.hidCode === hidCode))?.value
  },
}

/**
 * The functions that a key can be given, with the four bytes of their matrix entries. Profiles store the names.
 * Where two share their bytes, the first is the one that a device's entry reads back as.
 */
export const specialFunTablectionMap = {
  上一曲: [3, 0, 0xb6, 0],
  下一曲: [3, 0, 0xb5, 0],
  停止: [3, 0, 0xb7, 0],
  '播放/暂停': [3, 0, 0xcd, 0],
  播放器: [3, 0, 0x83, 1],
  火力: [11, 0, 0, 0],
  狙击键: [],
  静音: [3, 0, 0xe2, 0],
  音量减: [3, 0, 0xea, 0],
  音量大: [3, 0, 0xe9, 0],
  计算器: [3, 0, 0x92, 1],
  fn: [10, 1, 0, 0],
  邮件: [3, 0, 0x8a, 1],
  我的电脑: [3, 0, 0x94, 1],
  搜索: [3, 0, 0x21, 2],
  主页: [3, 0, 0x23, 2],
  亮度减: [3, 0, 0x70, 0],
  亮度加: [3, 0, 0x6f, 0],
  呼出siri: [18, 0, 0xe3, 0x2c],
  '(': [0, 0, 0xe5, 0x26],
  ')': [0, 0, 0xe5, 0x27],
  '{': [0, 0xe1, 0x2f, 0],
  '}': [0, 0xe1, 0x30, 0],
  切换输入法: [0, 0xe0, 0x2c, 0],
  缩小: [0, 0, 0xe3, 0x2d],
  放大: [0, 0, 0xe3, 0x2e],
  返回: [3, 0, 0x24, 2],
  fn锁屏: [10, 13, 0, 0],
  锁屏: [0, 0, 0xe3, 0x0f],
  r_FN: [10, 1, 1, 0],
  '音量<->键盘亮度': [10, 15, 0, 0],
  '音量<->键盘亮度2': [10, 13, 0, 0],
  '音量<->键盘亮度3': [10, 14, 0, 0],
  刷新: [3, 0, 0x27, 2],
  dpi_loop: [19, 0, 0, 0],
  'dpi+': [19, 0, 1, 0],
  'dpi-': [19, 0, 2, 0],
  dpi_shift: [19, 0, 4, 0],
  adjust_shot: [20, 0, 0, 0],
} as const satisfies Record<string, readonly number[]>

export type SpecialFunction = keyof typeof specialFunTablectionMap

export const specialFunTablectionArr: readonly (readonly number[])[] = Object.values(specialFunTablectionMap)

const specialFunctions = new Map<HidCode, SpecialFunction>()
for (const [name, bytes] of Object.entries(specialFunTablectionMap) as [SpecialFunction, readonly number[]][]) {
  const value = arrTo16(bytes)
  if (bytes.length && !specialFunctions.has(value)) specialFunctions.set(value, name)
}

/** The name of the function that a key value or matrix entry (`arrTo16`) stands for. */
export const specialFunctionName = (value: HidCode): SpecialFunction | undefined => specialFunctions.get(value)

/** The labels of keys that are given a mouse button. */
export const mouseShowItems: Readonly<Record<MouseKey, string>> = {
  [MouseKey.Left]: '鼠标左键',
  [MouseKey.Right]: '鼠标右键',
  [MouseKey.Middle]: '鼠标滚轮点击',
  [MouseKey.Forward]: '鼠标前进',
  [MouseKey.Back]: '鼠标后退',
  [MouseKey.Dpi]: 'DPI',
  [MouseKey.WheelForward]: 'WheelForward',
  [MouseKey.WheelBack]: 'WheelBack',
  [MouseKey.WheelLeft]: 'WheelLeft',
  [MouseKey.WheelRight]: 'WheelRight',
  [MouseKey.Key_1]: 'Key_1',
  [MouseKey.Key_2]: 'Key_2',
  [MouseKey.SCROLLUP]: '鼠标滚轮向上',
  [MouseKey.SCROLLDOWN]: '鼠标滚轮向下',
  [MouseKey.XUP]: 'MouseXUP',
  [MouseKey.XDOWN]: 'MouseXDOWN',
  [MouseKey.YUP]: 'MouseYUP',
  [MouseKey.YDOWN]: 'MouseYDOWN',
}

/** The label as a Mac's keyboard has it. */
export const macChange = (label: string): string =>
  startInfo().platform === 'darwin'
    ? label.replace(/ctrl/gi, 'Control').replace(/alt/gi, 'Option').replace(/win/gi, 'Command')
    : label

/** The keys that can be assigned, as the key dialog lists them. */
export const getKeyboradList = (): KeyRow[] =>
  keyCodeTable.flatMap((row) => {
    const jis = jisRow(row.hidCode)
    if (jis) return [jis]
    const offered = row.value && !specialFunctions.has(row.hidCode) && !REGIONAL_USAGES.has(row.hidCode)
    return offered ? [row] : []
  })
