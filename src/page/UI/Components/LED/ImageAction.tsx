import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { currentScreen } from './screen.ts'
import { textPicture } from './textPicture.ts'

const MAX_TEXT = 13

const TextToPicture = observer(() => {
  const { drawStore } = useStore()
  const [text, setText] = useState('')
  const take = () => {
    if (!text) return
    drawStore.img2DrawArr(textPicture(text, drawStore.drawColor))
    drawStore.forgetSteps()
  }
  return (
    <section aria-label={res.text.文字转图片()}>
      <h3>{res.string.文字转图片}</h3>
      <p>{res.string.支持部分中文字}</p>
      <wq.TextInput
        relative
        h={24}
        value={text}
        usePlaceholder={res.useString.最多9个}
        onChange={({ target }) => target.value.length <= MAX_TEXT && setText(target.value)}
      />
      <wq.Button relative h="auto" mode="BorderBackground" text={res.text.确定()} clickHandle={take} />
    </section>
  )
})

/** What can be done with the frames of the drawing board. */
export const ImageAction = observer(() => {
  const { drawStore } = useStore()
  const { kbW, kbH, isRgb } = currentScreen()

  const addFrame = () => {
    drawStore.forgetSteps()
    drawStore.addDrawArr(kbW, kbH)
    drawStore.setZoom(1)
  }
  const copyFrame = () => {
    drawStore.copyPreFrame()
    drawStore.setZoom(1)
    drawStore.forgetSteps()
  }
  const clearFrame = () => {
    drawStore.init(kbW, kbH)
    drawStore.forgetSteps()
  }
  const deleteFrame = () => {
    if (drawStore.allDrawArr.length > 1) drawStore.forgetSteps()
    drawStore.reeduceDrawArr()
  }
  const deleteAll = () => {
    drawStore.reeduceAllDrawArr()
    clearFrame()
  }

  const blackAndWhite: [MessageKey, () => void][] = [
    ['当前帧反色', drawStore.invertFrame],
    ['所有帧反色', drawStore.invertAllFrames],
  ]
  const tools: [MessageKey, () => void][] = [
    ['撤回', drawStore.recall],
    ['恢复', drawStore.resume],
    ['加一帧', addFrame],
    ['复制上一帧', copyFrame],
    ...(isRgb && drawStore.isImgRgb ? [] : blackAndWhite),
    ['清除当前帧', clearFrame],
    ['删除当前帧', deleteFrame],
    ['删除所有帧', deleteAll],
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
