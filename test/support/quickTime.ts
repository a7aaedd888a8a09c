import { setImmediate } from 'node:timers/promises'

/** Takes the place of `utils/timeFunc.ts`: simulated devices need no waits, only a little time to restart. */
export const sleep = async (ms: number): Promise<void> => {
  if (ms >= 500) await new Promise((resolve) => setTimeout(resolve, ms / 100))
  else await setImmediate()
}
export const macSleep = async (): Promise<void> => {}
export const timeOut = <T>(work: Promise<T>): Promise<T> => work
export const timeOutFUNC = <Operation>(operation: Operation): Operation => operation
