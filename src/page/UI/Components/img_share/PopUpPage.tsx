import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { BytesImage } from '../../utils/BytesImage.tsx'
import { Contained } from '../../utils/Contained.tsx'
import { Modal } from '../../utils/Modal.tsx'
import { ShareDialog } from './ShareDialog.tsx'

/** A picture at its best size; any click closes it. */
const PreviewPic = observer(() => {
  const { drawStore } = useStore()
  if (!drawStore.previewData) return null
  const { data, describe } = drawStore.previewData
  const close = () => drawStore.setIsPreview(false)
  return (
    <Modal view="PreviewPic" label={res.text.预览()} onEscape={close}>
      <wq.View form="picPreview" />
      <button type="button" className="preview" onClick={close}>
        <BytesImage bytes={data} alt={describe} />
        {describe && <span>{`${res.text.图片描述()}: ${describe}`}</span>}
        <small>{res.text.点击任意位置关闭该页面()}</small>
      </button>
    </Modal>
  )
})

/** The pop-ups of shared pictures and animations. */
export const PopUpPage = observer(() => {
  const { drawStore, shareImageStore } = useStore()
  const { toShare } = shareImageStore
  return (
    <>
      {drawStore.isPreview && (
        <Contained close={() => drawStore.setIsPreview(false)}>
          <PreviewPic />
        </Contained>
      )}
      {toShare && (
        <Contained close={shareImageStore.closeShare}>
          <ShareDialog picture={toShare} />
        </Contained>
      )}
    </>
  )
})
