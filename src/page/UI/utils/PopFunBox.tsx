import { res } from '../../res/index.ts'
import { useStore } from '../../store/store.ts'
import type { PopFunState } from '../../store/toastStore/toastStore.ts'
import { wq } from '../../wq/basics.ts'
import { Modal } from './Modal.tsx'

/** The one pop-up box, which any page opens through the toast store. */
export function PopFunBox({ title, left, closeClickHandle, children }: PopFunState['prop']) {
  const { toastStore } = useStore()
  const close = () => {
    closeClickHandle?.()
    toastStore.closePopFun()
  }
  return (
    <Modal view="PopFunBox" label={typeof title === 'string' ? title : ''} onEscape={close} level="question">
      <div className="pop-box">
        <header>
          <span style={{ left: left ?? '50%' }}>{title}</span>
          <wq.Button
            wqStyle={{ left: undefined, right: 15 }}
            y={15}
            w={14}
            h={14}
            label={res.text.关闭窗口()}
            img={{ src: res.img.close }}
            clickHandle={close}
          />
        </header>
        {children}
      </div>
    </Modal>
  )
}
