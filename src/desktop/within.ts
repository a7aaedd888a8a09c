import { setTimeout as sleep } from 'node:timers/promises'

/** The work's result, or nothing when it takes longer than so many milliseconds. */
export const within = <T>(ms: number, work: Promise<T>): Promise<T | undefined> =>
  Promise.race([work, sleep(ms, undefined, { ref: false })])
