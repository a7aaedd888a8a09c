import { deflateSync } from 'fflate'
import { observer } from 'mobx-react-lite'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'
import { BytesImage } from '../LED/BytesImage.tsx'
import { ShareDialog } from './ShareDialog.tsx'

/** A picture at its best size; any click closes it. */
const PreviewPic = observer(() => {
  const { drawStore } = useStore()
  if (!drawStore.prewData) return null
  const { data, describe } = drawStore.prewData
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

/** Shares the picture or animation that was made ready. */
function shareImage(name: string, description: string): void {
  const { drawStore, shareImageStore } = storeRegistry
  const { isdot, kbW, kbH } = drawStore.screen
  const bytes = shareImageStore.isGIF ? drawStore.gifPathBuf : drawStore.pngPathBuf
  if (!bytes) return
  const kind = shareImageStore.isGIF ? 'GIF' : 'PNG'
  const screenKind = isdot ? `dot_${kind.toLowerCase()}` : kind
  void shareImageStore.shareBitImage(name, description, kbW, kbH, screenKind, deflateSync(bytes))
}

/** Shares the animation that a saved work handed over, else that of the editor. */
function shareAnimation(name: string, description: string): void {
  const { deviceStore, shareImageStore, userGifStore } = storeRegistry
  const { lightPathBuf } = userGifStore
  if (!lightPathBuf) return void userGifStore.shareKeyboardGIF(name, description, false)
  const model = findId(deviceStore.currentDev?.deviceType)
  void shareImageStore.shareBitImage(name, description, model, 0, 'keyboard_gif', deflateSync(lightPathBuf))
  userGifStore.setLightPathBuf(undefined)
}

/** The pop-ups of shared pictures and animations. */
export const PopUpPage = observer(() => {
  const { drawStore, shareImageStore } = useStore()
  const { imageIsShare, isGIF, isLightImgShare } = shareImageStore
  const { text } = res
  return (
    <>
      {drawStore.isPreview && <PreviewPic />}
      {imageIsShare && (
        <ShareDialog
          view="ImageSharePop"
          title={isGIF ? text.分享GIF() : text.分享图片()}
          nameTitle="图片名称"
          descriptionTitle="图片描述"
          share={shareImage}
          close={() => shareImageStore.setImageIsShare(false)}
        />
      )}
      {isLightImgShare && (
        <ShareDialog
          view="LightImgSharePop"
          title={text.分享灯效动画()}
          nameTitle="动画名称"
          descriptionTitle="动画描述"
          share={shareAnimation}
          close={() => shareImageStore.setIsLightImgShare(false)}
        />
      )}
    </>
  )
})
