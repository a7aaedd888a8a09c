import { arrTo16, type HidCode } from '../../catalogue/keyValue.ts'
import { isMac } from '../desktop.ts'
import { currentLanguage } from './string/language.ts'

interface KeyRow {
  /** The label. */
  value: string
  hidCode: HidCode
  /** The browser's key code. */
  keyCode?: number
}

type Row = [value: string, hidCode: HidCode, keyCode?: number]

const rows = (table: Row[]): readonly KeyRow[] =>
  table.map(([value, hidCode, keyCode]) => ({ value, hidCode, keyCode }))

/** Every key that the editors know, in the order in which they list them. A lookup takes the first row that fits. */
export const keyCodeTable = rows([
  ['`', 53, 192],
  ['1', 30, 49],
  ['2', 31, 50],
  ['3', 32, 51],
  ['4', 33, 52],
  ['5', 34, 53],
  ['6', 35, 54],
  ['7', 36, 55],
  ['8', 37, 56],
  ['9', 38, 57],
  ['0', 39, 48],
  ['-', 45, 189],
  ['=', 46, 187],
  ['__¥', 137],
  ['BackSpace', 42, 8],
  ['Tab', 43, 9],
  ['Q', 20, 81],
  ['W', 26, 87],
  ['E', 8, 69],
  ['R', 21, 82],
  ['T', 23, 84],
  ['Y', 28, 89],
  ['U', 24, 85],
  ['I', 12, 73],
  ['O', 18, 79],
  ['P', 19, 80],
  ['[', 47, 219],
  [']', 48, 221],
  ['\\', 49, 220],
  ['Caps Lock', 57, 20],
  ['A', 4, 65],
  ['S', 22, 83],
  ['D', 7, 68],
  ['F', 9, 70],
  ['G', 10, 71],
  ['H', 11, 72],
  ['J', 13, 74],
  ['K', 14, 75],
  ['L', 15, 76],
  [';', 51, 186],
  ["'", 52, 222],
  ['__]', 50],
  ['Enter', 40, 13],
  ['Shift', 225, 16],
  ['L_\\', 100, 226],
  ['Z', 29, 90],
  ['X', 27, 88],
  ['C', 6, 67],
  ['V', 25, 86],
  ['B', 5, 66],
  ['N', 17, 78],
  ['M', 16, 77],
  [',', 54, 188],
  ['.', 55, 190],
  ['/', 56, 191],
  ['__\\', 135],
  ['r_Shift', 229, 16],
  ['Ctrl', 224, 17],
  ['Alt', 226, 18],
  ['(space)', 44, 32],
  ['r_Alt', 230, 18],
  ['r_Ctrl', 228, 17],
  ['Insert', 73, 45],
  ['Delete', 76, 46],
  ['←', 80, 37],
  ['Home', 74, 36],
  ['End', 77, 35],
  ['↑', 82, 38],
  ['↓', 81, 40],
  ['Page\nUp', 75, 33],
  ['Page\nDown', 78, 34],
  ['→', 79, 39],
  ['Num\nLock', 83, 144],
  ['num_7', 95, 103],
  ['num_Home', 74],
  ['num_4', 92, 100],
  ['num_←', 80, 37],
  ['num_1', 89, 97],
  ['num_End', 77, 0],
  ['num_/', 84, 111],
  ['num_8', 96, 104],
  ['num_↑', 82, 38],
  ['num_5', 93, 101],
  ['num_2', 90, 98],
  ['num_↓', 81, 40],
  ['num_0', 98, 96],
  ['num_*', 85, 106],
  ['num_9', 97, 105],
  ['num_Pgup', 75, 33],
  ['num_6', 94, 102],
  ['num_→', 79, 39],
  ['num_3', 91, 99],
  ['num_Pgdn', 78, 34],
  ['num_.', 99, 110],
  ['num_-', 86, 109],
  ['num_+', 87, 107],
  ['num_Enter', 88, 13],
  ['Esc', 41, 27],
  ['F1', 58, 112],
  ['F2', 59, 113],
  ['F3', 60, 114],
  ['F4', 61, 115],
  ['F5', 62, 116],
  ['F6', 63, 117],
  ['F7', 64, 118],
  ['F8', 65, 119],
  ['F9', 66, 120],
  ['F10', 67, 121],
  ['F11', 68, 122],
  ['F12', 69, 123],
  ['Print\nScreen', 70, 44],
  ['Scroll\nLock', 71, 145],
  ['Pause', 72, 19],
  ['Win', 227, 91],
  ['r_Win', 231, 92],
  ['(Application)', 101, 93],
  ['', 139],
  ['', 138],
  ['', 136],
  ['fn', 0x0a010000],
  ['Calculator', 0x03009201],
  ['U-', 0x0300ea00],
  ['U+', 0x0300e900],
  ['Mute', 0x0300e200],
  ['Play', 0x0300cd00],
  ['narrow', 0x0000e32d],
  ['enlarge', 0x0000e32e],
  ['Prev', 0x0300b600],
  ['Next', 0x0300b500],
  ['', -1],
])

/** The keys that a Japanese keyboard labels in its own way. */
export const jisKeyCodeTable = rows([
  ['半角/全角', 53, 243],
  ['半角/全角', 53, 244],
  ['^', 46, 222],
  ['@', 47, 192],
  ['[', 48, 219],
  [':', 52, 186],
  [']', 50, 221],
  ['無変換', 139, 29],
  ['変換', 138, 28],
  ['￥', 137, 220],
  ['カナ/かな', 136],
  ['_＼', 135, 226],
  [';', 51, 187],
  ['\\', 49, 220],
  ['`', 53, 223],
  ['Enter', 40, 13],
])

/** The usages that take label and key code from the Japanese table while the interface is in Japanese. */
const JIS_USAGES = new Set([46, 47, 48, 40, 52, 53, 50, 139, 138, 137, 136, 135])

/** The keys that only ISO and Japanese boards have. They are offered with a Japanese label or not at all. */
const REGIONAL_USAGES = new Set([137, 50, 135, 100])

export const jisRow = (hidCode: HidCode): KeyRow | undefined =>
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

  hidCodeMapKeyName(hidCode: HidCode): string | undefined {
    return (jisRow(hidCode) ?? keyCodeTable.find((row) => row.hidCode === hidCode))?.value
  },
}

/**
 * The functions that a key can be given, with the four bytes of their matrix entries. Profiles store the names.
 * Where two share their bytes, the first is the one that a device's entry reads back as.
 */
export const specialFunctionMap = {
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

export type SpecialFunction = keyof typeof specialFunctionMap

const specialFunctions = new Map<HidCode, SpecialFunction>()
for (const [name, bytes] of Object.entries(specialFunctionMap) as [SpecialFunction, readonly number[]][]) {
  const value = arrTo16(bytes)
  if (bytes.length && !specialFunctions.has(value)) specialFunctions.set(value, name)
}

/** The name of the function that a key value or matrix entry (`arrTo16`) stands for. */
export const specialFunctionName = (value: HidCode): SpecialFunction | undefined => specialFunctions.get(value)

/** The label as a Mac's keyboard has it. */
export const macChange = (label: string): string =>
  isMac() ? label.replace(/ctrl/gi, 'Control').replace(/alt/gi, 'Option').replace(/win/gi, 'Command') : label

/** The keys that can be assigned, as the key dialog lists them. */
export const getKeyboardList = (): KeyRow[] =>
  keyCodeTable.flatMap((row) => {
    const jis = jisRow(row.hidCode)
    if (jis) return [jis]
    const offered = row.value && !specialFunctions.has(row.hidCode) && !REGIONAL_USAGES.has(row.hidCode)
    return offered ? [row] : []
  })
