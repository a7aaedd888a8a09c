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

/** Events that guard device traffic, and travel values, can't wait for the end of a burst. */
function immediateEvent(code?: number, a?: number, b?: number): VendorEventName | undefined {
  if (code === 27) return '磁轴行程'
  if (code !== 15 || b !== 0) return undefined
  if (a === 1) return '开始'
  return a === 0 ? '停止' : undefined
}

function deferredEvent(magnetic: boolean, code = 0, a?: number, b?: number): VendorEventName | undefined {
  if (a === 0 && b === 0) {
    if (code === 128) return '麦克风'
    if (code === 13) return '重置'
    if (code === 19) return '切睡眠'
  }
  if (code === 1) return '切配置'
  if (code === 3) return optionEvent(magnetic, a, b)
  if (code >= 4 && code <= 7) return '切灯效'
  if (code >= 8 && code <= 11) return '切侧灯效'
  // These two stand amid the codes of the screen effects.
  if (code === 27) return undefined
  if (code === 29) return '切换磁轴模式'
  if (code >= 21 && code <= 36) return '切屏幕灯效'
  return code === 44 ? '清屏完成' : undefined
}

function optionEvent(magnetic: boolean, a?: number, b?: number): VendorEventName | undefined {
  if (b === 0) return '切WIN'
  if (b === 2) return '切MAC'
  if (b === 9 || (b === 4 && magnetic)) return a ? '省电模式' : '常规模式'
  return undefined
}

let pending: VendorEventName | undefined
let magneticMode: number | undefined
let quiet: ReturnType<typeof setTimeout> | undefined

/** Takes one report of the vendor stream. `magnetic`: it may come from a keyboard with magnetic switches. */
export function takeVendorReport(report: Uint8Array, magnetic = false): void {
  const [kind, code, a, b] = report
  const devType = kind === MOUSE_REPORT ? 'mouse' : 'keyboard'

  const now = immediateEvent(code, a, b)
  if (now) vendorSubject.next(now === '磁轴行程' ? { type: now, devType, value: a } : { type: now, devType })

  pending = deferredEvent(magnetic, code, a, b) ?? pending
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
