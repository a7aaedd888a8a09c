import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'
import { stopAnimation } from './playAnimation.ts'

/** Keeps the page still while an animation plays. */
export const PlayScroll = () => (
  <Modal view="PlayScroll" label={res.text.正在播放中()} close={stopAnimation}>
    <div className="playing">
      <p>{res.text.正在播放中()}</p>
      <wq.Button relative w={120} h={32} mode="Sparker" text={res.text.暂停()} clickHandle={stopAnimation} />
    </div>
  </Modal>
)
