import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'

/** How the drawing board is used, and why a wireless keyboard takes no pictures. */
export const Tips = ({ setAgree }: { setAgree: (open: boolean) => void }) => {
  const { text } = res
  const lines = [text.画板将会放大缩小, text.space键可以对画布拖拽, text.撤回恢复上一步, text.已关闭上传GIF]
  const close = () => setAgree(false)
  return (
    <Modal view="Tips" label={text.提示()} onEscape={close}>
      <wq.View form="背景页" />
      <wq.View x={423} y={180} w={370} h={360} form="弹出框">
        <wq.Text y={24} h={28} type="弹框标题" text={text.提示()} />
        <ul className="board-tips">
          {lines.map((line) => (
            <li key={line()}>{line()}</li>
          ))}
        </ul>
        <wq.Button x={125} y={305} w={120} h={30} mode="Sparker" text={text.取消()} clickHandle={close} />
      </wq.View>
    </Modal>
  )
}
