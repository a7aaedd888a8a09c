import { observer } from 'mobx-react-lite'
import { type ReactNode, useEffect, useState } from 'react'
import type { ImageShare, ImgItemTab } from '../../../../contract/cloud.ts'
import { desktop } from '../../../desktop.ts'
import type { StateSet } from '../../../res/img.ts'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { BytesImage } from '../LED/BytesImage.tsx'
import { relativeTime } from './relativeTime.ts'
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
  const { list, tab, page, pageCount } = isLight ? shareImageStore.lightImages : shareImageStore.images
  const { text } = res
  const load = (kind: ImgItemTab, place: number) => shareImageStore.getImgShareList(kind, place, isLight)

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the page opens with nothing to show
  useEffect(() => {
    if (list.length === 0) void load(tab, page)
  }, [])

  const preview = async ({ bit_image }: ImageShare) => {
    const { data } = await desktop().pictures.downloadImage(bit_image.md5)
    if (data) drawStore.setIsPreview(true, { data, describe: bit_image.description })
  }
  const report = (place: number) => {
    if (isLight) {
      shareImageStore.setIightImgReportIndex(place)
      shareImageStore.setIightImgIsReport(true)
    } else {
      shareImageStore.setImageReportIndex(place)
      shareImageStore.setImageIsReport(true)
    }
  }
  const button = (path: StateSet, label: MessageKey, act: () => void, isHighLight?: boolean) => (
    <wq.ImgButton
      relative
      w={28}
      h={28}
      img={{ path, w: 18, h: 18 }}
      label={text[label]()}
      isHighLight={isHighLight}
      clickHandle={act}
    />
  )
  /** A second press takes the vote back. */
  const rate = ({ bit_image, my_score }: ImageShare, score: number) =>
    shareImageStore.evaluateImage(bit_image.id, my_score === score ? 0 : score, isLight)
  const vote = (item: ImageShare, score: number, path: StateSet, label: MessageKey, count: number) => (
    <span className="vote">
      {button(path, label, () => rate(item, score), item.my_score === score)}
      {count}
    </span>
  )

  type Column = [MessageKey, (item: ImageShare, place: number) => ReactNode] | false | undefined
  const own = tab === 'arts'
  const columns: Column[] = [
    [
      '图片',
      (item) => (
        <button type="button" className="work" aria-label={item.bit_image.title} onClick={() => preview(item)}>
          <SharedImage md5={item.bit_image.md5} />
        </button>
      ),
    ],
    [nameTitle, ({ bit_image }) => bit_image.title],
    !isLight && ['尺寸', ({ bit_image }) => `${bit_image.width}x${bit_image.height}`],
    ['用户名', ({ user_name }) => user_name ?? userStore.user?.name],
    ['时间', ({ createdAt }) => relativeTime(createdAt)],
    ['下载量', ({ bit_image }) => bit_image.download_times],
    [
      '下载',
      (item) => button(res.img.cloud_download, '下载', () => shareImageStore.addBitImageDownloadTime(item, isLight)),
    ],
    !own && ['赞', (item) => vote(item, 1, res.img.like, '赞', item.like_count)],
    !own && ['踩', (item) => vote(item, -1, res.img.dislike, '踩', item.dislike_count)],
    write && ['写入', (item) => button(res.img.mywork_load, '写入', () => write(item))],
    own
      ? [
          '删除',
          ({ bit_image }) =>
            button(res.img.bottom_delete, '删除', () => shareImageStore.deleteBitImage(bit_image.id, isLight)),
        ]
      : ['举报', (_, place) => button(res.img.report, '举报', () => report(place))],
  ]
  const shown = columns.filter((column) => !!column)
  return (
    <section className="shared-images" data-view={view}>
      <nav>
        {tabs.map(([kind, title]) => (
          <wq.Button
            key={kind}
            relative
            w={148}
            h={30}
            mode="Border"
            text={text[title]()}
            isHightLight={kind === tab}
            clickHandle={() => load(kind, 1)}
          />
        ))}
      </nav>
      <table>
        <thead>
          <tr>
            {shown.map(([title]) => (
              <th key={title}>{text[title]()}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {list.map((item, place) => (
            <tr key={item.bit_image.id}>
              {shown.map(([title, cell]) => (
                <td key={title}>{cell(item, place)}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <p>{res.string.如果发现图片侵权请举报或联系管理员删除}</p>
      {list.length > 0 && (
        <wq.PageList
          relative
          h={30}
          count={pageCount}
          currentPage={page - 1}
          setPage={(chosen) => load(tab, chosen + 1)}
        />
      )}
    </section>
  )
})
