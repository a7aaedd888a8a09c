import { type AnnotationMapEntry, type AnnotationsMap, configure, makeObservable, observableRef } from 'mobx'
import { storeRegistry } from './registry.ts'

configure({ enforceActions: 'never' })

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
  commonHandleErr: (error: unknown) => void = () => {}

  /** Never rejects: answers the operation's result, or the error that it raised. */
  doAsync = async <A extends unknown[], R>(
    operation: (...args: A) => Promise<R>,
    onSuccess?: (result: R) => void,
    ...args: A
  ): Promise<unknown> => {
    const { toastStore } = storeRegistry
    const sender = String(Date.now())
    toastStore.setState('bussy', sender)
    let released = false
    const release = () => {
      if (!released) toastStore.setState('idle', sender)
      released = true
    }
    try {
      const result = await operation(...args)
      release()
      this.commonHandleSuccess(result)
      onSuccess?.(result)
      return result
    } catch (error) {
      release()
      console.warn('doAsync catch error:', operation, error)
      this.commonHandleErr(error)
      return error
    }
  }

  /** The answer of an operation run by `doAsync`; nothing when it failed, which the user has then been told. */
  protected ask = async <R>(operation: () => Promise<R>): Promise<R | undefined> => {
    let answer: R | undefined
    await this.doAsync(operation, (result) => {
      answer = result
    })
    return answer
  }

  /** The same without the loading layer, for what goes on beside the user's work. */
  protected askQuietly = async <R>(operation: () => Promise<R>): Promise<R | undefined> => {
    try {
      return await operation()
    } catch (error) {
      this.commonHandleErr(error)
      return undefined
    }
  }

  /** Holds the page's busy state under a fixed key while the work runs. */
  protected whileBusy = async <R>(sender: string, work: () => Promise<R>): Promise<R> => {
    const { toastStore } = storeRegistry
    toastStore.setState('bussy', sender)
    try {
      return await work()
    } finally {
      toastStore.setState('idle', sender)
    }
  }
}
