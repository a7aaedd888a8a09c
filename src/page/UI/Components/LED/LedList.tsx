import { inflateSync } from 'fflate'
import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import type { CImage } from '../../../../contract/cloud.ts'
import { res } from '../../../res/index.ts'
import { readGif } from '../../../store/pictures/files.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { useStore } from '../../../store/store.ts'
import { ImageItem, ImageItemHead } from './ImageItem.tsx'
import { gifDelay, loadPicture } from './loadPicture.ts'
import { refusesPictures } from './screen.ts'
import { sendAnimation, sendPicture } from './sendToScreen.ts'

const isAnimation = ({ screen_type }: CImage): boolean => screen_type.endsWith('gif')

const sayUnreadable = (error: unknown): void => {
  console.warn('Picture: ', error)
  storeRegistry.toastStore.setInfo(res.text.不支持该图片格式())
}

async function openOnBoard(work: CImage): Promise<void> {
  const type = isAnimation(work) ? 'image/gif' : 'image/png'
  await loadPicture(new Blob([Uint8Array.from(inflateSync(work.data))], { type }))
  storeRegistry.lightPageStore.setImgIndex(0)
}

async function sendWork(work: CImage): Promise<void> {
  if (refusesPictures()) return
  const bytes = inflateSync(work.data)
  if (!isAnimation(work)) return sendPicture(bytes, 0)
  const gif = readGif(bytes)
  const frames = storeRegistry.drawStore.framesOf(gif)
  if (frames) await sendAnimation(frames, gifDelay(gif))
}

function shareWork(work: CImage): void {
  const { drawStore, shareImageStore } = storeRegistry
  const bytes = inflateSync(work.data)
  if (isAnimation(work)) drawStore.setGifPathBuf(bytes)
  else drawStore.setPngPathBuf(bytes)
  shareImageStore.setImageIsGIF(isAnimation(work))
  shareImageStore.setImageIsShare(true)
}

/** The user's own pictures and animations for the keyboard's screen. */
export const LedList = observer(() => {
  const { shareImageStore } = useStore()
  useEffect(() => {
    void shareImageStore.getLocalImageList()
  }, [shareImageStore])
  return (
    <section className="works" data-view="LedList">
      <ImageItemHead />
      <ul className="scroll-y">
        {shareImageStore.localImageList.map((work) => (
          <ImageItem
            key={work.id}
            title={work.title}
            image={inflateSync(work.data)}
            clickHandle={() => openOnBoard(work).catch(sayUnreadable)}
            inputFinished={(name) => shareImageStore.setLocalImageName(work.id, name)}
            onShare={() => shareWork(work)}
            onload={() => sendWork(work).catch(sayUnreadable)}
            onDelete={() => shareImageStore.deleteLocalImage(work.id)}
          />
        ))}
      </ul>
      {shareImageStore.localImageList.length === 0 && <p className="empty">{res.text.还没有保存的作品()}</p>}
    </section>
  )
})
