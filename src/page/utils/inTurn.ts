/** The last work asked of each owner, while it has any. */
const queues = new Map<unknown, Promise<unknown>>()

/** Runs `work` once everything that was asked of the same owner before it is done, or has failed. */
export function inTurn<T>(owner: unknown, work: () => Promise<T>): Promise<T> {
  const result = (queues.get(owner) ?? Promise.resolve()).then(work)
  const leave = () => queues.get(owner) === last && queues.delete(owner)
  const last: Promise<unknown> = result.then(leave, leave)
  queues.set(owner, last)
  return result
}
