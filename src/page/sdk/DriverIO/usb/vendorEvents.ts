import { Subject } from 'rxjs'
import { startInfo } from '../../../desktop.ts'
import { sleep } from '../../../utils/timeFunc.ts'

type VendorEventName =
  | '开始'
  | '停止'
  | '切灯效'
  | '切侧灯效'
  | '切屏幕灯效'
  | '切配置'
  | '重置'
  | '切WIN'
  | '切MAC'
  | '省电模式'
  | '常规模式'
  | '切睡眠'
  | '麦克风'
  | '清屏完成'
  | '磁轴行程'
  | '切换磁轴模式'

/** What a device did by itself. It names no device: a subscriber goes by the kind alone. */
export interface VendorEvent {
  type: VendorEventName
  devType: 'keyboard' | 'mouse'
  value?: number
}

export const vendorSubject = new Subject<VendorEvent>()

/** The quiet time after which the last event of a burst goes out. */
export const vendorDelayTime = 500

const MOUSE_REPORT = 12

/** The event that a code stands for, which may depend on the two bytes behind it. */
type Meaning = VendorEventName | ((a?: number, b?: number, magnetic?: boolean) => VendorEventName | undefined)

const alone =
  (name: VendorEventName): Meaning =>
  (a, b) =>
    a === 0 && b === 0 ? name : undefined

const activity: Meaning = (a, b) => {
  if (b !== 0) return undefined
  if (a === 1) return '开始'
  return a === 0 ? '停止' : undefined
}

const option: Meaning = (a, b, magnetic) => {
  if (b === 0) return '切WIN'
  if (b === 2) return '切MAC'
  if (b === 9 || (b === 4 && magnetic)) return a ? '省电模式' : '常规模式'
  return undefined
}

const MEANINGS: [firstCode: number, lastCode: number, Meaning][] = [
  [1, 1, '切配置'],
  [3, 3, option],
  [4, 7, '切灯效'],
  [8, 11, '切侧灯效'],
  [13, 13, alone('重置')],
  [15, 15, activity],
  [19, 19, alone('切睡眠')],
  [21, 26, '切屏幕灯效'],
  [27, 27, '磁轴行程'],
  [28, 28, '切屏幕灯效'],
  [29, 29, '切换磁轴模式'],
  [30, 36, '切屏幕灯效'],
  [44, 44, '清屏完成'],
  [128, 128, alone('麦克风')],
]

function eventOf(magnetic: boolean, code = 0, a?: number, b?: number): VendorEventName | undefined {
  const meaning = MEANINGS.find(([first, last]) => code >= first && code <= last)?.[2]
  return typeof meaning === 'function' ? meaning(a, b, magnetic) : meaning
}

/** Events that guard device traffic, and travel values, can't wait for the end of a burst. */
const IMMEDIATE: (VendorEventName | undefined)[] = ['开始', '停止', '磁轴行程']

let pending: VendorEventName | undefined
let magneticMode: number | undefined
let quiet: ReturnType<typeof setTimeout> | undefined

/** Takes one report of the vendor stream. `magnetic`: it may come from a keyboard with magnetic switches. */
export function takeVendorReport(report: Uint8Array, magnetic = false): void {
  const [kind, code, a, b] = report
  const devType = kind === MOUSE_REPORT ? 'mouse' : 'keyboard'

  const told = eventOf(magnetic, code, a, b)
  const now = IMMEDIATE.includes(told) ? told : undefined
  if (now) vendorSubject.next(now === '磁轴行程' ? { type: now, devType, value: a } : { type: now, devType })
  else pending = told ?? pending
  if (code === 29) magneticMode = a

  clearTimeout(quiet)
  if (!pending || (now && now !== '停止')) return
  quiet = setTimeout(() => {
    if (!pending) return
    const event = { type: pending, devType, value: magneticMode } as const
    pending = undefined
    vendorSubject.next(event)
  }, vendorDelayTime)
}

/**
 * Called after a write that a keyboard carries out by itself for a while. On Windows it is taken as busy until it
 * reports its own end.
 */
export async function vendorSleep(): Promise<void> {
  if (startInfo().platform !== 'win32') return sleep(500)
  await sleep(50)
  vendorSubject.next({ type: '开始', devType: 'keyboard' })
}
