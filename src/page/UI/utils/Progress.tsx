import { res } from '../../res/index.ts'
import { wq } from '../../wq/index.ts'
import { Modal } from './Modal.tsx'

interface ProgressProps {
  /** From 0 to 1. */
  rate: number
  /** The device may be unplugged. */
  hidAlert?: boolean
  /** A picture is sent, nothing is upgraded. */
  up?: boolean
}

/** Covers the page while something is written that must not be interrupted. */
export const Progress = ({ rate, hidAlert, up }: ProgressProps) => {
  const text = up ? res.text.正在上传中() : res.text.正在升级中请耐心等候()
  return (
    <Modal view="Progress" label={text} level="progress" deaf>
      <wq.View form="背景页" />
      {!hidAlert && <wq.Text y={290} h={40} type="升级警告" text={res.text.升级过程中严禁拔出或触碰设备USB()} />}
      <wq.Progress x={200} y={348} w={820} h={12} rate={Math.floor(100 * rate)} />
      <wq.Text y={400} h={30} type="升级提示" text={text} />
    </Modal>
  )
}
