import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { CImage } from '../../../../contract/cloud.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { hasService } from '../../hasService.ts'
import { BytesImage } from '../../utils/BytesImage.tsx'
import './workList.css'

const MAX_NAME = 10

/** Each is given the work's picture file. */
interface WorkActions {
  /** Opens the work in its editor. */
  open: (file: Uint8Array) => void
  share: (file: Uint8Array) => void
  /** Writes the work to the device. */
  write: (file: Uint8Array) => void
}

const ImageItem = ({ work: { id, title, file }, open, share, write }: { work: CImage } & WorkActions) => {
  const { shareImageStore, toastStore } = useStore()
  /** The new name while it is typed. */
  const [name, setName] = useState<string>()
  const isRenaming = name !== undefined
  const shown = title.trim() ? title : res.text.未命名()
  const finish = () => {
    if (name?.trim()) void shareImageStore.setLocalImageName(id, name)
    setName(undefined)
  }
  const withFile = (act: (file: Uint8Array) => void) => () =>
    file ? act(file) : toastStore.setInfo(res.text.不支持该图片格式())
  const button = (path: (typeof res.img)['like'], label: string, act: () => void, sparesFocus = false) => (
    <wq.ImgButton
      relative
      w={28}
      h={28}
      img={{ path, w: 18, h: 18 }}
      label={`${label}: ${shown}`}
      sparesFocus={sparesFocus}
      clickHandle={act}
    />
  )
  return (
    <li className="image-item">
      <button type="button" className="work" aria-label={shown} onClick={withFile(open)}>
        {file && <BytesImage bytes={file} />}
      </button>
      {!isRenaming ? (
        <wq.TextEll relative h={20} type="方案共享页表内容" text={shown} />
      ) : (
        <wq.TextInput
          relative
          w={160}
          h={24}
          value={name}
          autoFocus
          placeholder={res.text.请输入新的配置名称()}
          maxLength={MAX_NAME}
          onChange={({ target }) => setName(target.value)}
          inputFinished={finish}
        />
      )}
      {button(res.img.bottom_rename, res.text.重命名(), isRenaming ? finish : () => setName(title), isRenaming)}
      {hasService('pictures') ? button(res.img.bottom_share, res.text.分享(), withFile(share)) : <span />}
      {button(res.img.mywork_load, res.text.写入(), withFile(write))}
      {button(res.img.bottom_delete, res.text.删除(), () => shareImageStore.deleteLocalImage(id))}
    </li>
  )
}

/** The user's own works of one kind, with what can be done to each. */
export const WorkList = observer(({ view, works, ...actions }: { view: string; works: CImage[] } & WorkActions) => {
  const { shareImageStore } = useStore()
  useEffect(() => {
    void shareImageStore.getLocalImageList()
  }, [shareImageStore])
  const { text } = res
  return (
    <section className="works" data-view={view}>
      <div className="image-item head" aria-hidden>
        {[text.作品, text.名称, text.重命名, text.分享, text.写入, text.删除].map((title) => (
          <span key={title()}>{title !== text.分享 || hasService('pictures') ? title() : ''}</span>
        ))}
      </div>
      <ul className="scroll-y">
        {works.map((work) => (
          <ImageItem key={work.id} work={work} {...actions} />
        ))}
      </ul>
      {works.length === 0 && <p className="empty">{text.还没有保存的作品()}</p>}
    </section>
  )
})
