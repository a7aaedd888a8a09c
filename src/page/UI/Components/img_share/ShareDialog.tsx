import { useState } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { SharingBox } from './SharingBox.tsx'

const MAX_NAME = 10
const MAX_TEXT = 50

interface ShareDialogProps {
  view: string
  title: string
  nameTitle: MessageKey
  descriptionTitle: MessageKey
  share: (name: string, description: string) => void
  close: () => void
}

/** Asks for the name under which a work is shared. */
export function ShareDialog({ view, title, nameTitle, descriptionTitle, share, close }: ShareDialogProps) {
  const { toastStore } = useStore()
  const { text } = res
  const [name, setName] = useState('')
  const [description, setDescription] = useState('')
  const confirm = () => {
    if (!name) return toastStore.setInfo(text.图片名称不能为空())
    share(name, description)
    close()
  }
  return (
    <SharingBox view={view} title={title} confirm={confirm} close={close}>
      <p>{text[nameTitle]()}</p>
      <wq.TextInput
        relative
        h={28}
        value={name}
        autoFocus
        usePlaceholder={text[nameTitle]}
        onChange={({ target }) => setName(target.value.slice(0, MAX_NAME))}
      />
      <p>{text[descriptionTitle]()}</p>
      <wq.TextArea
        relative
        h={70}
        placeholder={text[descriptionTitle]()}
        value={description}
        setValue={({ target }) => setDescription(target.value.slice(0, MAX_TEXT))}
      />
    </SharingBox>
  )
}
