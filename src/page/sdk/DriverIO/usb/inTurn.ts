/** The last work asked for each device path. */
const queues = new Map<string, Promise<unknown>>()

/** Runs `work` once everything that was asked of the same device path before it is done, or has failed. */
export function inTurn<T>(path: string, work: () => Promise<T>): Promise<T> {
  const result = (queues.get(path) ?? Promise.resolve()).then(work)
  queues.set(
    path,
    result.catch(() => {}),
  )
  return result
}
