import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'
import { isStreamed } from './lightEffects.ts'
import type { KeyboardSession, Session } from './session.ts'

const TIMER = 'system information'
const PERIOD = 1000

/** True when it was running. */
export function stopSystemInformation(session: Session): boolean {
  session.wantsSystemInformation = undefined
  return session.cancel(TIMER)
}

/** The same for an end that the user did not ask for. */
export function interruptSystemInformation(session: Session): void {
  if (stopSystemInformation(session)) storeRegistry.toastStore.setInfo(res.text.系统信息已停止上传())
}

/** Streamed light leaves no room for the system information; the user is told. */
function isDisplaced(session: Session): boolean {
  const displaced = isStreamed(session.currentConfig.light)
  if (displaced) storeRegistry.toastStore.setErr(res.text.停止系统信息())
  return displaced
}

/** Shows the computer's load on the keyboard's screen, every second anew, as long as it is wanted. */
export function startSystemInformation(session: KeyboardSession, isWanted = (_: Session) => true): void {
  if (isDisplaced(session)) return
  session.wantsSystemInformation = isWanted
  let wasTaken = true
  session.every(TIMER, PERIOD, async () => {
    if (!isWanted(session)) return interruptSystemInformation(session)
    if (isDisplaced(session)) return stopSystemInformation(session)
    if (!session.isFree) return
    const isTaken = (await session.device.setOLEDSysInfo().catch(() => false)) !== false
    // Once, not every second.
    if (wasTaken && !isTaken) session.tellFailure()
    wasTaken = isTaken
  })
}
