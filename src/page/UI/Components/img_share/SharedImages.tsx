import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { ImageShare, ImgItemTab } from '../../../../contract/cloud.ts'
import { desktop } from '../../../desktop.ts'
import type { StateSet } from '../../../res/img.ts'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { checkUser } from '../../../store/serviceAnswer.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { BytesImage } from '../../utils/BytesImage.tsx'
import { type Column, ListFrame } from '../scheme/ListFrame.tsx'
import { relativeTime } from '../scheme/relativeTime.ts'
import { ReportDialog } from './ReportDialog.tsx'
import './sharedImages.css'

const tabs: [ImgItemTab, MessageKey][] = [
  ['hot', '最热'],
  ['new', '最新'],
  ['like', '我的喜欢'],
  ['arts', '我的分享'],
]

interface SharedImagesProps {
  view: string
  /** Animations of the key lights; else pictures for the keyboard's screen. */
  isLight?: boolean
  /** The heading over the names. */
  nameTitle: MessageKey
  /** Writes an item straight to the device, where that is offered. */
  write?: (item: ImageShare) => void
}

/** A shared picture, which the desktop process fetches once and then keeps. */
function SharedImage({ md5 }: { md5: string }) {
  const [bytes, setBytes] = useState<Uint8Array>()
  useEffect(() => {
    let wanted = true
    void desktop()
      .pictures.downloadImage(md5)
      .then((file) => wanted && setBytes(file.data))
    return () => {
      wanted = false
    }
  }, [md5])
  return bytes && <BytesImage bytes={bytes} />
}

/** What users shared, in four lists with pages. */
export const SharedImages = observer(({ view, isLight = false, nameTitle, write }: SharedImagesProps) => {
  const { drawStore, shareImageStore, userStore } = useStore()
  const source = isLight ? shareImageStore.lightImages : shareImageStore.images
  const [reported, setReported] = useState<number>()
  const { text } = res

  const preview = async ({ bit_image }: ImageShare) => {
    const file = await source.doAsync(() => desktop().pictures.downloadImage(bit_image.md5))
    if (file?.data) drawStore.setIsPreview(true, { data: file.data, describe: bit_image.description })
  }
  const button = (path: StateSet, label: MessageKey, act: () => void, isHighlight?: boolean) => (
    <wq.ImgButton
      relative
      w={28}
      h={28}
      img={{ path, w: 18, h: 18 }}
      label={text[label]()}
      isHighlight={isHighlight}
      clickHandle={act}
    />
  )
  /** A second press takes the vote back. */
  const rate = ({ bit_image, my_score }: ImageShare, score: number) =>
    source.evaluateImage(bit_image.id, my_score === score ? 0 : score)
  const vote = (item: ImageShare, score: number, path: StateSet, label: MessageKey, count: number) => (
    <span className="vote">
      {button(path, label, () => rate(item, score), item.my_score === score)}
      {count}
    </span>
  )

  const isOwn = source.shown.order === 'arts'
  const columns: (Column<ImageShare> | false | undefined)[] = [
    [
      '图片',
      (item) => (
        <button type="button" className="work" aria-label={item.bit_image.title} onClick={() => preview(item)}>
          <SharedImage md5={item.bit_image.md5} />
        </button>
      ),
      90,
    ],
    [nameTitle, ({ bit_image }) => bit_image.title],
    !isLight && ['尺寸', ({ bit_image }) => `${bit_image.width}x${bit_image.height}`, 64],
    ['用户名', ({ user_name }) => user_name ?? userStore.user?.name],
    ['时间', ({ createdAt }) => relativeTime(createdAt), 120],
    ['下载量', ({ bit_image }) => bit_image.download_times, 76],
    ['下载', (item) => button(res.img.cloud_download, '下载', () => shareImageStore.addBitImageDownloadTime(item)), 88],
    !isOwn && ['赞', (item) => vote(item, 1, res.img.like, '赞', item.like_count), 64],
    !isOwn && ['踩', (item) => vote(item, -1, res.img.dislike, '踩', item.dislike_count), 64],
    write && ['写入', (item) => button(res.img.mywork_load, '写入', () => write(item)), 72],
    isOwn
      ? [
          '删除',
          ({ bit_image }) => button(res.img.bottom_delete, '删除', () => source.deleteBitImage(bit_image.id)),
          60,
        ]
      : ['举报', ({ bit_image }) => button(res.img.report, '举报', () => checkUser() && setReported(bit_image.id)), 60],
  ]
  return (
    <>
      <ListFrame view={view} source={source} orders={tabs} columns={columns} idOf={({ bit_image }) => bit_image.id}>
        {text.如果发现图片侵权请举报或联系管理员删除()}
      </ListFrame>
      {reported !== undefined && (
        <ReportDialog
          report={(reason, description) => source.reportBitImage(reported, reason, description)}
          close={() => setReported(undefined)}
        />
      )}
    </>
  )
})
