import { MouseKey } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'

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

/** The label of a function; its stored name where it has none. */
export const basicFunctionLabel = (name: string): string => (isBasicFunction(name) ? res.text[showItems[name]]() : name)

/** The mouse buttons that a key can be given, in the order of the list. */
const buttons = new Map([
  [MouseKey.Left, '鼠标左键'],
  [MouseKey.Right, '鼠标右键'],
  [MouseKey.Middle, '鼠标滚轮点击'],
  [MouseKey.Back, '鼠标左向前'],
  [MouseKey.Forward, '鼠标左向后'],
  [MouseKey.SCROLLUP, '鼠标滚轮向上'],
  [MouseKey.SCROLLDOWN, '鼠标滚轮向下'],
] as const)

export const mouseButtons = [...buttons.keys()]

const axes = new Map<MouseKey, string>([
  [MouseKey.XUP, 'MouseXUP'],
  [MouseKey.XDOWN, 'MouseXDOWN'],
  [MouseKey.YUP, 'MouseYUP'],
  [MouseKey.YDOWN, 'MouseYDOWN'],
])

export function mouseButtonLabel(button: MouseKey | 0 | undefined): string {
  if (!button) return ''
  const message = buttons.get(button as (typeof mouseButtons)[number])
  return message ? res.text[message]() : (axes.get(button) ?? '')
}
