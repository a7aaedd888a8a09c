import { res } from '../../../res/index.ts'
import { isMusic, isScreen } from '../../../store/deviceStore/lightEffects.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../unitys/timeFunc.ts'

const PERIOD = 1000
const LOOK_AGAIN = 300

/** It goes on while the user is on other pages. */
let timer: ReturnType<typeof setInterval> | undefined
let underWay = false

export function stopSystemInformation(): void {
  clearInterval(timer)
  timer = undefined
}

/** Streamed light leaves no room for the system information; the user is told. */
function isDisplaced(): boolean {
  const { deviceStore, toastStore } = storeRegistry
  const { light } = deviceStore.currentConfig
  const displaced = isMusic(light) || isScreen(light)
  if (displaced) toastStore.setErr(res.text.停止系统信息())
  return displaced
}

async function send(): Promise<void> {
  const { deviceStore, toastStore } = storeRegistry
  if (underWay) return
  if (!deviceStore.currentDev || isDisplaced()) return stopSystemInformation()
  underWay = true
  try {
    while (toastStore.state === 'bussy' || deviceStore.blockWeather) await sleep(LOOK_AGAIN)
    if (timer) await deviceStore.setOLEDSysInfo()
  } finally {
    underWay = false
  }
}

/** Shows the computer's load on the keyboard's screen, every second anew. */
export function startSystemInformation(): void {
  stopSystemInformation()
  if (storeRegistry.deviceStore.currentDev && !isDisplaced()) timer = setInterval(send, PERIOD)
}
