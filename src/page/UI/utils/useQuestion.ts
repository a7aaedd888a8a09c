import { useEffect, useRef } from 'react'
import { useStore } from '../../store/store.ts'
import { askInPopUp, type Question } from './askInPopUp.tsx'

/** Asks in the pop-up box. The question goes with its view, and when one of the things that it is about is another. */
export function useQuestion(...subjects: unknown[]): (question: Question) => void {
  const { toastStore } = useStore()
  const asked = useRef<unknown>(undefined)
  useEffect(
    () => () => {
      if (toastStore.popFunState === asked.current) toastStore.closePopFun()
    },
    [toastStore, ...subjects],
  )
  return (question) => {
    askInPopUp(question)
    asked.current = toastStore.popFunState
  }
}
