import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { fileOf, writePng } from '../../../store/pictures/files.ts'
import { pictureWork } from '../../../store/pictures/pictureWork.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { textPicture } from './textPicture.ts'

const MAX_TEXT = 13

const TextToPicture = observer(() => {
  const { drawStore } = useStore()
  const [text, setText] = useState('')
  const take = () =>
    text &&
    pictureWork(async () => drawStore.load(fileOf(await writePng(await textPicture(text, drawStore.penColour)))))
  return (
    <section aria-label={res.text.文字转图片()}>
      <h2>{res.string.文字转图片}</h2>
      <p>{res.string.支持部分中文字}</p>
      <wq.TextInput
        relative
        h={24}
        value={text}
        placeholder={res.text.最多9个()}
        maxLength={MAX_TEXT}
        onChange={({ target }) => setText(target.value)}
      />
      <wq.Button relative h="auto" mode="BorderBackground" text={res.text.确定()} clickHandle={take} />
    </section>
  )
})

/** What can be done with the frames of the drawing board. */
export const ImageAction = observer(() => {
  const { drawStore } = useStore()
  const { isRgb } = drawStore.screen

  const blackAndWhite: [MessageKey, () => void][] = [
    ['当前帧反色', drawStore.invertFrame],
    ['所有帧反色', drawStore.invertAllFrames],
  ]
  const tools: [MessageKey, () => void][] = [
    ['撤回', drawStore.recall],
    ['恢复', drawStore.resume],
    ['加一帧', drawStore.addDrawArr],
    ['复制上一帧', drawStore.copyPreFrame],
    ...(drawStore.inColour ? [] : blackAndWhite),
    ['清除当前帧', drawStore.clearFrame],
    ['删除当前帧', drawStore.reduceDrawArr],
    ['删除所有帧', drawStore.reduceAllDrawArr],
  ]
  return (
    <>
      {isRgb === '24' && <TextToPicture />}
      {tools.map(([name, act]) => (
        <wq.Button
          key={name}
          relative
          h="auto"
          mode="BorderBackground"
          text={res.text[name]()}
          isDisabled={name === '恢复' && drawStore.resumeArr.length === 0}
          clickHandle={act}
        />
      ))}
    </>
  )
})
