import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'

/** Sends one part of a transfer; false when the device did not take it, which the user is then told. */
export type Send = (part: () => Promise<boolean>, refusal?: () => void) => Promise<boolean>

/** Not `isUp`: a screen can take the progress away while frames still travel. */
let isUnderWay = false

/**
 * Covers the page with the progress screen while pictures travel to the device that is selected now. A second transfer
 * would mix its frames with those of the first, and is refused.
 */
export async function underProgress(work: (send: Send) => Promise<void>): Promise<void> {
  const { deviceStore, drawStore, toastStore } = storeRegistry
  if (isUnderWay) return toastStore.setInfo(res.text.正在上传中())
  const device = deviceStore.currentDev
  const sayFailed = () => toastStore.isError || toastStore.setErr(res.text.读取设备错误())
  isUnderWay = true
  drawStore.setPercentage(0)
  drawStore.setIsUp(true)
  try {
    await work(async (part, refusal = sayFailed) => {
      // When the device goes, another one may take its place.
      if (deviceStore.currentDev === device && (await part())) return true
      if (deviceStore.currentDev === device) refusal()
      else sayFailed()
      return false
    })
  } finally {
    isUnderWay = false
    drawStore.setIsUp(false)
    drawStore.setPercentage(0)
  }
}
