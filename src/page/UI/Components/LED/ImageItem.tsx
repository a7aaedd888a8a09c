import { useState } from 'react'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { hasService } from '../../hasService.ts'
import { BytesImage } from './BytesImage.tsx'
import './imageItem.css'

const MAX_NAME = 10

export const ImageItemHead = () => (
  <div className="image-item head" aria-hidden>
    {[res.text.作品, res.text.名称, res.text.重命名, res.text.分享, res.text.写入, res.text.删除].map((title) => (
      <span key={title()}>{title !== res.text.分享 || hasService('pictures') ? title() : ''}</span>
    ))}
  </div>
)

interface ImageItemProps {
  title: string
  /** The work as a file's bytes. */
  image?: Uint8Array
  clickHandle: () => void
  inputFinished: (name: string) => void
  onShare: () => void
  /** Writes the work to the device. */
  onload: () => void
  onDelete: () => void
}

/** One of the user's own works, with what can be done to it. */
export const ImageItem = ({ title, image, clickHandle, inputFinished, ...actions }: ImageItemProps) => {
  /** The new name while it is typed. */
  const [name, setName] = useState<string>()
  const shown = title.trim() ? title : res.text.未命名()
  const finish = () => {
    if (name?.trim()) inputFinished(name)
    setName(undefined)
  }
  const button = (path: (typeof res.img)['like'], label: string, act: () => void) => (
    <wq.ImgButton relative w={28} h={28} img={{ path, w: 18, h: 18 }} label={`${label}: ${shown}`} clickHandle={act} />
  )
  return (
    <li className="image-item">
      <button type="button" className="work" aria-label={shown} onClick={clickHandle}>
        {image && <BytesImage bytes={image} />}
      </button>
      {name === undefined ? (
        <wq.TextEll relative h={20} type="方案共享页表内容" text={shown} />
      ) : (
        <wq.TextInput
          relative
          w={160}
          h={24}
          value={name}
          autoFocus
          usePlaceholder={res.useString.请输入新的配置名称}
          onChange={({ target }) => setName(target.value.slice(0, MAX_NAME))}
          inputFinished={finish}
        />
      )}
      {button(res.img.bottom_rename, res.text.重命名(), () => setName(name === undefined ? title : undefined))}
      {hasService('pictures') ? button(res.img.bottom_share, res.text.分享(), actions.onShare) : <span />}
      {button(res.img.mywork_load, res.text.写入(), actions.onload)}
      {button(res.img.bottom_delete, res.text.删除(), actions.onDelete)}
    </li>
  )
}
