import { MouseKey } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { currentLanguage } from '../../../res/string/language.ts'
import { valueForKey } from '../../../utils/tableValueForKey.ts'

/** The functions that a key can be given, by the name that profiles store, with the message of each label. */
const showItems = {
  播放器: '播放器',
  '播放/暂停': '播放暂停',
  停止: '停止',
  上一曲: '上一曲',
  下一曲: '下一曲',
  音量减: '音量减',
  音量大: '音量大',
  静音: '静音',
  计算器: '计算器',
  邮件: '电子邮件',
  我的电脑: '我的电脑',
  搜索: '搜索',
  主页: '主页',
  亮度加: '亮度加',
  亮度减: '亮度减',
  刷新: '刷新',
  缩小: '缩小',
  放大: '放大',
} as const

type BasicFunctionName = keyof typeof showItems

export const basicFunName = Object.keys(showItems) as BasicFunctionName[]

export const isBasicFunction = (name: string): name is BasicFunctionName => Object.hasOwn(showItems, name)

/** Empty for a function that the list doesn't offer. */
export const basicFunctionLabel = (name: string): string => (isBasicFunction(name) ? res.text[showItems[name]]() : '')

/** Any function in words. The stored name of an unlisted one serves only those who can read it. */
export function functionName(name: string): string {
  const isLegible = !/\p{Script=Han}/u.test(name) || currentLanguage().includes('中文')
  return basicFunctionLabel(name) || (isLegible ? name : res.text.系统按键())
}

const { 鼠标左键, 鼠标右键, 鼠标滚轮点击, 鼠标前进, 鼠标后退, 鼠标滚轮向上, 鼠标滚轮向下 } = res.text

const mouseShowItems: Record<keyof typeof MouseKey, string | (() => string)> = {
  Left: 鼠标左键,
  Right: 鼠标右键,
  Middle: 鼠标滚轮点击,
  Forward: 鼠标前进,
  Back: 鼠标后退,
  Dpi: 'DPI',
  WheelForward: 'WheelForward',
  WheelBack: 'WheelBack',
  WheelLeft: 'WheelLeft',
  WheelRight: 'WheelRight',
  Key_1: 'Key_1',
  Key_2: 'Key_2',
  SCROLLUP: 鼠标滚轮向上,
  SCROLLDOWN: 鼠标滚轮向下,
  XUP: 'MouseXUP',
  XDOWN: 'MouseXDOWN',
  YUP: 'MouseYUP',
  YDOWN: 'MouseYDOWN',
}

export function mouseButtonName(button = 0): string {
  const key = valueForKey(MouseKey, button)
  const name = key ? mouseShowItems[key] : ''
  return typeof name === 'string' ? name : name()
}

const { Left, Right, Middle, Back, Forward, SCROLLUP, SCROLLDOWN } = MouseKey

/** The mouse buttons that a key can be given, in the order of the list. */
export const mouseButtons = [Left, Right, Middle, Back, Forward, SCROLLUP, SCROLLDOWN]

/** The list has names of its own for the two side buttons, crosswise to their values. */
export function mouseChoiceLabel(button: MouseKey | undefined): string {
  if (button === Back) return res.text.鼠标左向前()
  return button === Forward ? res.text.鼠标左向后() : mouseButtonName(button)
}
