import { makeAutoObservable } from 'mobx'

/** A message line of its own beside the toasts. */
export class TipsStore {
  errMsg = ''
  errType: 'error' | 'info' = 'error'

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  setInfo(message: string): void {
    this.errType = 'info'
    this.errMsg = message
  }

  setErr(message: string): void {
    this.errType = 'error'
    this.errMsg = message
  }

  closeErr(): void {
    this.errMsg = ''
  }
}
