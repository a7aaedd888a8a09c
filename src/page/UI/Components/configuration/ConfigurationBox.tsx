import { useState } from 'react'
import type { ConfigRecord } from '../../../../contract/profile.ts'
import type { StateSet } from '../../../res/img.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { showAtOnce } from '../../utils/showAtOnce.ts'
import './configuration.css'

interface ConfigurationBoxProps {
  config: ConfigRecord
  /** In use on the device. */
  isCurrent: boolean
  clickHandle: () => void
  /** Absent where profiles can't be shared. */
  onShare?: () => void
  onRename: (name: string) => void
  onDelete: () => void
}

/** One profile of the list. */
export function ConfigurationBox({
  config,
  isCurrent,
  clickHandle,
  onShare,
  onRename,
  onDelete,
}: ConfigurationBoxProps) {
  const { toastStore } = useStore()
  const [renaming, setRenaming] = useState(false)
  const [name, setName] = useState('')

  const type = (text: string) => {
    if (text.startsWith(' ')) toastStore.setErr(res.text.配置命名不能以空格开头())
    setName(text.replace(/^ /, ''))
  }
  const finish = () => {
    if (name.trim()) onRename(name)
    setRenaming(false)
  }
  const button = (path: StateSet, label: string, act: () => void, sparesFocus = false) => (
    <wq.ImgButton
      relative
      w={24}
      h={24}
      img={{ path, w: 14, h: 14 }}
      label={`${label} ${config.name}`}
      sparesFocus={sparesFocus}
      clickHandle={act}
    />
  )

  return (
    <li className="profile-row" aria-current={isCurrent || undefined} ref={isCurrent ? showAtOnce : undefined}>
      {renaming ? (
        <wq.TextInput
          relative
          w={200}
          h={30}
          value={name}
          autoFocus
          placeholder={res.text.请输入新的配置名称()}
          onChange={(event) => type(event.target.value)}
          inputFinished={finish}
        />
      ) : (
        <button type="button" aria-current={isCurrent || undefined} onClick={clickHandle}>
          {config.name}
        </button>
      )}
      {button(res.img.bottom_rename, res.text.重命名(), renaming ? finish : () => setRenaming(true), renaming)}
      {onShare && button(res.img.bottom_share, res.text.分享(), onShare)}
      {button(res.img.bottom_delete, res.text.删除(), onDelete)}
    </li>
  )
}
