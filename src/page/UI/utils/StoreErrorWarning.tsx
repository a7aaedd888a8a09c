import { autorun } from 'mobx'
import { useEffect } from 'react'
import { useStore } from '../../store/store.ts'
import { toToast } from './Toast.ts'

/** Turns the stores' message line into toasts. */
export function StoreErrorWarning() {
  const { toastStore } = useStore()
  useEffect(
    () =>
      autorun(() => {
        const { errType, errMsg, closeErr } = toastStore
        if (!errMsg) return
        toToast(errType, errMsg)
        setTimeout(closeErr, 2000)
      }),
    [toastStore],
  )
  return null
}
