import { desktop, isMac } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { type VendorEvent, vendorDelayTime } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { ACTIVITY_LIMIT } from '../toastStore/deviceActivity.ts'
import { getLightSetting, getOledEffect, getSLEDParam } from './lighting.ts'
import { getKeyboardOption, getSleepTime } from './options.ts'
import { loadCurrentConfig } from './profileLoad.ts'
import { followReset } from './reset.ts'
import type { KeyboardSession, Session } from './session.ts'

const SWITCH_MODES = ['comfort', 'sensitive', 'gaming', 'custom'] as const

/** Takes over what the device changed by itself. */
export async function onDeviceEvent(session: Session, event: VendorEvent): Promise<unknown> {
  switch (event.type) {
    case '开始':
      session.isActive = true
      // A device may never say that it is done.
      return session.after('activity', ACTIVITY_LIMIT, () => (session.isActive = false))
    case '停止':
      return session.after('activity', vendorDelayTime, () => (session.isActive = false))
    case '麦克风':
      return showMicrophone()
    case '切灯效':
      return getLightSetting(session)
    case '切配置':
    case '切WIN':
    case '切MAC':
      return loadCurrentConfig(session, true)
    case '重置':
      return followReset(session)
    default:
      return session.isKeyboard() && onKeyboardEvent(session, event)
  }
}

async function onKeyboardEvent(session: KeyboardSession, { type, value }: VendorEvent): Promise<void> {
  const { drawStore } = storeRegistry
  const { is24, isblue } = session.device.deviceType
  switch (type) {
    case '磁轴行程':
      session.magnetismProgress = value ?? session.magnetismProgress
      return
    case '切侧灯效':
      return readSideLightLater(session)
    case '切屏幕灯效':
      return getOledEffect(session)
    case '省电模式':
      return getKeyboardOption(session)
    case '常规模式':
      // A wireless keyboard takes longer until its lights are on again.
      await sleep(100 + (is24 ? 800 : 0) + (isblue ? 800 : 0))
      return getKeyboardOption(session)
    case '切睡眠':
      return getSleepTime(session)
    case '清屏完成':
      drawStore.setPercentage(1)
      await sleep(100)
      drawStore.setIsUp(false)
      return
    case '切换磁轴模式':
      if (value === undefined || !session.keyMagnetismMode) return
      session.keyMagnetismMode = { ...session.keyMagnetismMode, mode: SWITCH_MODES[value] ?? 'comfort' }
      return
  }
}

/** Once, a second after the last change, and in turn as the main light is. */
function readSideLightLater(session: KeyboardSession): void {
  const { toastStore } = storeRegistry
  const sender = 'changeLight'
  if (!toastStore.senders.includes(sender)) {
    toastStore.setState('busy', sender)
    session.releaseSideLight = session.atEnd(() => toastStore.setState('idle', sender))
  }
  const read = () => getSLEDParam(session).then(() => true)
  session.after(sender, 1000, () => session.inTurn('getSLEDParam', read).finally(session.releaseSideLight))
}

async function showMicrophone(): Promise<void> {
  if (isMac()) return
  const state = await desktop().deviceService.getMicrophoneMute()
  const { 未找到麦克风设备, 麦克风已静音, 麦克风已开启 } = res.text
  const notices = { unfind: 未找到麦克风设备, mute: 麦克风已静音, unmute: 麦克风已开启 }
  storeRegistry.toastStore.setInfo(notices[state]())
}
