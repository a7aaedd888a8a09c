import { inflateSync } from 'fflate'
import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import type { CImage } from '../../../../contract/cloud.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { ImageItem, ImageItemHead } from '../LED/ImageItem.tsx'
import { writeAnimation } from './writeAnimation.ts'

/** The animations that the user has kept on this machine. */
export const UserLightList = observer(() => {
  const { deviceStore, lightPageStore, shareImageStore, toastStore, userGifStore } = useStore()
  const { currentDev } = deviceStore
  useEffect(() => {
    void shareImageStore.getLocalImageList()
  }, [shareImageStore])
  if (!currentDev) return null
  const { id } = currentDev.deviceType

  const open = async (image: Uint8Array) => {
    toastStore.setGIFState('bussy', 'fileGif')
    try {
      await userGifStore.keyboardGIF2frames(id, image, currentDev.defaultMatrix, false)
    } finally {
      toastStore.setGIFState('idle', 'fileGif')
    }
    lightPageStore.setPageIndex(0)
    await deviceStore.setLightSetting({ type: 'LightUserColor' })
  }
  const write = (image: Uint8Array) =>
    writeAnimation(async () => {
      await userGifStore.keyboardGIF2frames(id, image, currentDev.defaultMatrix, true)
      return { frames: userGifStore.upPicFrames, delays: userGifStore.upDelayArr }
    })
  const row = (work: CImage) => {
    const image = inflateSync(work.data)
    return (
      <ImageItem
        key={work.id}
        title={work.title}
        image={image}
        clickHandle={() => open(image)}
        inputFinished={(name) => shareImageStore.setLocalImageName(work.id, name)}
        onShare={() => {
          userGifStore.setLightPathBuf(image)
          shareImageStore.setIsLightImgShare(true)
        }}
        onload={() => write(image)}
        onDelete={() => shareImageStore.deleteLocalImage(work.id)}
      />
    )
  }
  return (
    <section data-view="UserLightList" className="works">
      <ImageItemHead />
      <ul className="bare scroll-y">{shareImageStore.localLightImgList.map(row)}</ul>
      {shareImageStore.localLightImgList.length === 0 && <p className="empty">{res.text.还没有保存的作品()}</p>}
    </section>
  )
})
