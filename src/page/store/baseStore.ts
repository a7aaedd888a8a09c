import { type AnnotationMapEntry, type AnnotationsMap, configure, makeObservable, observableRef } from 'mobx'
import { sleep } from '../utils/timeFunc.ts'
import { storeRegistry } from './registry.ts'

configure({ enforceActions: 'never' })

/** For so long a press can be meant for the row that stood there before. */
const AIM_TIME = 400

/** Counted, so that each operation has a busy key of its own. */
let operations = 0

export const showError = (error: unknown): void =>
  storeRegistry.toastStore.setErr(error instanceof Error ? error.message : String(error))

/** What every store does around an operation: mark the page busy, release it, and route result and failure. */
export class BaseStore {
  /**
   * Ends each store's constructor: views redraw when a field is replaced. Records and lists are therefore replaced,
   * never changed in place. Private (`#`) fields and operations aren't observed.
   */
  protected observeFields(): void {
    const annotations: Record<string, AnnotationMapEntry> = {}
    for (const [name, value] of Object.entries(this)) if (typeof value !== 'function') annotations[name] = observableRef
    makeObservable<this, string>(this, annotations as AnnotationsMap<this, string>)
  }

  /** An operation that sets one field and nothing else. */
  protected setter<K extends keyof this>(field: K): (value: this[K]) => void {
    return (value) => {
      this[field] = value
    }
  }

  commonHandleSuccess: (result: unknown) => void = () => {}

  /** The answer of an operation; nothing when it failed, which the user has then been told. */
  doAsync = async <R>(operation: () => Promise<R>): Promise<R | undefined> => {
    operations += 1
    try {
      const result = await this.whileBusy(`operation ${operations}`, operation)
      this.commonHandleSuccess(result)
      return result
    } catch (error) {
      console.warn('doAsync catch error:', error)
      showError(error)
      return undefined
    }
  }

  /** The same without the loading layer, for what goes on beside the user's work. */
  protected doQuietly = async <R>(operation: () => Promise<R>): Promise<R | undefined> => {
    try {
      return await operation()
    } catch (error) {
      showError(error)
      return undefined
    }
  }

  /** Holds the page's busy state under a fixed key while the work runs. */
  protected whileBusy = async <R>(sender: string, work: () => Promise<R>): Promise<R> => {
    const { toastStore } = storeRegistry
    toastStore.setState('busy', sender)
    try {
      return await work()
    } finally {
      toastStore.setState('idle', sender)
    }
  }

  /** Takes a row out of a list. The rows after it move up, which the hand has to see before it deletes another. */
  protected deleteRow = (work: () => Promise<unknown>): Promise<void> =>
    this.whileBusy('deleteRow', async () => {
      await work()
      await sleep(AIM_TIME)
    })
}
