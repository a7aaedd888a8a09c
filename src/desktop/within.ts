/**
 * The work's result, or nothing when it takes longer than so many milliseconds. The timer keeps the process alive: on
 * its way out nothing else may.
 */
export function within<T>(ms: number, work: Promise<T>): Promise<T | undefined> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(resolve, ms, undefined)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
