import { deviceTypesFor } from '../catalogue/supportDev.ts'
import { desktop, onDesktop, startInfo } from './desktop.ts'
import { res } from './res/index.ts'
import { initUSBDetect } from './sdk/DriverIO/usb/DetectSupportDevice.ts'
import { ownWindow } from './store/ownWindow.ts'
import { storeRegistry } from './store/store.ts'

/** The service stops asking its receivers for their state while nobody looks. */
const setWirelessLoop = (state: 'start' | 'stop') => desktop().deviceService.changeWirelessLoopStatus(state)

/** Brings the page up to the point where devices appear. Rejects with a text for the user. */
export async function init(): Promise<void> {
  const { 显示, 隐藏, 退出 } = res.text
  await desktop().window.international([显示(), 隐藏(), 退出()])
  followWindow()
  const problem = await desktop().deviceService.openSDK()
  if (problem) storeRegistry.toastStore.setErr(problem)
  else followDeviceService()
  setWirelessLoop('start')
  const { platform, kCompany } = startInfo()
  const { keptAs } = await desktop().database.connect(deviceTypesFor(platform, kCompany))
  if (keptAs) storeRegistry.toastStore.setErr(`${res.text.数据库无法打开旧文件已保留为()} ${keptAs}`)
  await initUSBDetect()
}

/** A broken stream is open again within a second. One that breaks twice in a row has lost its service. */
function followDeviceService(): void {
  let failures = 0
  onDesktop('deviceList', () => {
    failures = 0
  })
  onDesktop('watchFailed', () => {
    failures += 1
    if (failures === 2) storeRegistry.toastStore.setErr(res.text.设备服务中断正在重新启动())
  })
}

/** A keyboard types nothing while it reports its travel, and behind a hidden window nobody could end that. */
function followWindow(): void {
  const { deviceStore } = storeRegistry
  onDesktop('hide', async () => {
    ownWindow.isHidden = true
    await deviceStore.endTravelTest()
    if (ownWindow.isHidden) setWirelessLoop('stop')
  })
  for (const event of ['show', 'shows'] as const)
    onDesktop(event, () => {
      if (ownWindow.isHidden) deviceStore.lookAgain()
      ownWindow.isHidden = false
      setWirelessLoop('start')
    })
}
