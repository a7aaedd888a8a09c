import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Sends one part of a transfer; false when the device did not take it, which the user is then told. */
type Send = (part: () => Promise<boolean>) => Promise<boolean>

/** Covers the page with the progress screen while pictures travel to the device. */
export async function underProgress(work: (send: Send) => Promise<void>): Promise<void> {
  const { deviceStore, drawStore, toastStore } = storeRegistry
  const device = deviceStore.currentDev
  drawStore.setPercentage(0)
  drawStore.setIsUp(true)
  try {
    await work(async (part) => {
      // When the device goes, another one may take its place.
      const isTaken = deviceStore.currentDev === device && (await part())
      if (!isTaken && !toastStore.isError) toastStore.setErr(res.text.读取设备错误())
      return isTaken
    })
  } finally {
    drawStore.setIsUp(false)
    drawStore.setPercentage(0)
  }
}
