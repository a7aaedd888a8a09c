import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'
import { stopAnimation } from './playAnimation.ts'

/** Keeps the page still while an animation plays. */
export const PlayScroll = () => (
  <Modal view="PlayScroll" label={res.text.正在播放中()} close={stopAnimation}>
    <wq.Text x={0} y={150} h={24} type="升级提示" text={res.text.正在播放中()} />
    <wq.Button x={550} y={560} w={120} h={32} mode="Sparker" text={res.text.暂停()} clickHandle={stopAnimation} />
  </Modal>
)
