import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Covers the page with the progress screen while pictures travel to the device. */
export async function underProgress(work: () => Promise<void>): Promise<void> {
  const { drawStore } = storeRegistry
  drawStore.setPercentage(0)
  drawStore.setIsUp(true)
  try {
    await work()
  } finally {
    drawStore.setIsUp(false)
    drawStore.setPercentage(0)
  }
}

/** Passes on whether the device took a report; the user is told when it did not. */
export function wasTaken(isTaken: boolean): boolean {
  const { toastStore } = storeRegistry
  if (!isTaken && !toastStore.isError) toastStore.setErr(res.text.读取设备错误())
  return isTaken
}
