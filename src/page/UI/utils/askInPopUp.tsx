import type { ReactNode } from 'react'
import { res } from '../../res/index.ts'
import { storeRegistry } from '../../store/registry.ts'
import { wq } from '../../wq/basics.ts'

export interface Question {
  title: string
  text: string
  /** What the question is about can be set here. */
  children?: ReactNode
  act: () => void
  cancel?: () => void
  /** There is no choice: whatever closes the box acts. */
  isNotice?: boolean
}

/** Asks in the pop-up box before it acts. */
export function askInPopUp({ title, text, children, act, cancel, isNotice }: Question): void {
  const { toastStore } = storeRegistry
  const closeAfter = (step?: () => void) => () => {
    toastStore.closePopFun()
    step?.()
  }
  toastStore.setPopFunState({
    state: true,
    prop: {
      title,
      closeClickHandle: isNotice ? act : undefined,
      children: (
        <div className="pop-question">
          <p>{text}</p>
          {children}
          {!isNotice && (
            <wq.Button relative w={135} h={34} mode="Border" text={res.text.取消()} clickHandle={closeAfter(cancel)} />
          )}
          <wq.Button relative w={135} h={34} mode="Sparker" text={res.text.确认()} clickHandle={closeAfter(act)} />
        </div>
      ),
    },
  })
}
