import { isMac } from '../desktop.ts'

export const sleep = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms))

/** Waits on macOS only. */
export async function macSleep(ms: number): Promise<void> {
  if (isMac()) await sleep(ms)
}

/** Settles as `work` does, or fails when that takes longer than `ms`. */
export function timeOut<T>(work: Promise<T>, message: string, ms = 50_000): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`${message}Time Out`)), ms)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}

/** The same operation, begun after the 10 ms that a device needs between two calls and given up after 50 s. */
export const timeOutFUNC =
  <Args extends unknown[], Result>(operation: (...args: Args) => Promise<Result>) =>
  async (...args: Args): Promise<Result> => {
    await sleep(10)
    return timeOut(operation(...args), '超时了')
  }
