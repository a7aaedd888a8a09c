import { res } from '../../res/index.ts'
import { wq } from '../../wq/index.ts'
import { Modal } from './Modal.tsx'

interface WarningProps {
  title: string
  message: string
  cancelHandle: () => void
  certainHandle: () => void
}

/** Asks before something is done. */
export const Warning = ({ title, message, cancelHandle, certainHandle }: WarningProps) => (
  <Modal view="Warning" label={title} onEscape={cancelHandle}>
    <wq.View form="背景页" />
    <wq.View x={415} y={240} w={390} h={250} form="弹出框">
      <wq.Text y={19} h={24} type="个人中心标题" text={title} />
      <wq.Line y={53} h={1} />
      <wq.Text x={30} y={80} w={330} h={80} type="启动页搜索" text={message} />
      <wq.Button x={35} y={180} w={150} h={34} mode="Border" text={res.text.取消()} clickHandle={cancelHandle} />
      <wq.Button x={205} y={180} w={150} h={34} mode="Sparker" text={res.text.确定()} clickHandle={certainHandle} />
    </wq.View>
  </Modal>
)
