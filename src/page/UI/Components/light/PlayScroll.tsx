import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'
import './light.css'

/** Keeps the page still while an animation plays; it can be played again, ten times as fast. */
export const PlayScroll = () => {
  const { startPlay, stopPlay } = useStore().userGifStore
  return (
    <Modal view="PlayScroll" label={res.text.正在播放中()} onEscape={stopPlay}>
      <div className="playing">
        <p>{res.text.正在播放中()}</p>
        <wq.Button
          relative
          w="auto"
          h={32}
          mode="BorderBackground"
          text={res.text.播放()}
          clickHandle={() => startPlay(1)}
        />
        <wq.Button relative w="auto" h={32} mode="Sparker" text={res.text.暂停()} clickHandle={stopPlay} />
      </div>
    </Modal>
  )
}
