import { useState } from 'react'
import { isGif } from '../../../../contract/pictureSize.ts'
import { res } from '../../../res/index.ts'
import { KEYBOARD_GIF, type ToShare } from '../../../store/pictures/shareImageStore.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { SharingBox } from './SharingBox.tsx'

const MAX_NAME = 10
const MAX_TEXT = 50

const animationTexts = ['分享灯效动画', '动画名称', '动画描述'] as const
const pictureTexts = (file: Uint8Array) => [isGif(file) ? '分享GIF' : '分享图片', '图片名称', '图片描述'] as const

/** Asks for the name under which a work is shared. */
export function ShareDialog({ picture }: { picture: ToShare }) {
  const { shareImageStore, toastStore } = useStore()
  const { shareBitImage, closeShare: close } = shareImageStore
  const [title, nameTitle, descriptionTitle] =
    picture.kind === KEYBOARD_GIF ? animationTexts : pictureTexts(picture.file)
  const { text } = res
  const [name, setName] = useState('')
  const [description, setDescription] = useState('')
  const confirm = () => {
    if (!name) return toastStore.setInfo(text.图片名称不能为空())
    void shareBitImage({ ...picture, title: name, description })
    close()
  }
  return (
    <SharingBox view="ImageSharePop" title={text[title]()} confirm={confirm} close={close}>
      <p>{text[nameTitle]()}</p>
      <wq.TextInput
        relative
        h={28}
        value={name}
        autoFocus
        placeholder={text[nameTitle]()}
        maxLength={MAX_NAME}
        onChange={({ target }) => setName(target.value)}
      />
      <p>{text[descriptionTitle]()}</p>
      <wq.TextArea
        relative
        h={70}
        placeholder={text[descriptionTitle]()}
        value={description}
        maxLength={MAX_TEXT}
        setValue={({ target }) => setDescription(target.value)}
      />
    </SharingBox>
  )
}
