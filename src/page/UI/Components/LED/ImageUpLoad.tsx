import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { hasService } from '../../hasService.ts'
import { DelayField } from '../works/DelayField.tsx'
import {
  previewFrame,
  previewGif,
  saveFrame,
  saveGif,
  shareFrame,
  shareGif,
  uploadFrame,
  uploadGif,
} from './boardActions.ts'
import { currentSlot } from './screen.ts'

const { text } = res

const Actions = ({ actions }: { actions: [MessageKey, () => void][] }) =>
  actions.map(([name, act]) => (
    <wq.Button key={name} relative h="auto" mode="BorderBackground" text={text[name]()} clickHandle={act} />
  ))

const Weather = observer(() => {
  const { deviceStore, toastStore } = useStore()
  const [city, setCity] = useState('')
  const send = () => {
    if (!city.trim()) return toastStore.setInfo(text.名称不能为空())
    void deviceStore.setOLEDWeather(city.trim())
    setCity('')
  }
  return (
    <section aria-label={text.输入获取天气()}>
      <h2>{res.string.输入获取天气}</h2>
      <wq.TextInput
        relative
        h={24}
        value={city}
        placeholder={res.text.请输入城市()}
        onChange={({ target }) => setCity(target.value)}
      />
      <Actions actions={[['发送', send]]} />
    </section>
  )
})

/** Sends the frames to the keyboard's screen, previews, keeps and shares them. */
export const ImageUpLoad = observer(() => {
  const { deviceStore, drawStore } = useStore()
  const { isRgb, isInfro, weather, layer = ['1'] } = drawStore.screen
  const layerLabel = isRgb ? text.静态图层() : text.图层()

  return (
    <>
      <div className="screen-setting">
        {text.延时()}
        <DelayField w={80} label={text.延时()} delay={drawStore.frameDelay} setDelay={drawStore.setFrameDelay} />
      </div>
      <div className="screen-setting">
        {layerLabel}
        <wq.ComboBox
          relative
          w={80}
          h={24}
          label={layerLabel}
          modes={layer}
          selectedValue={currentSlot() + 1}
          onChange={(place) => drawStore.setPicLayer(Number(layer[place]) - 1)}
        />
      </div>
      <Actions
        actions={[
          ['上传当前帧', uploadFrame],
          ['上传GIF', uploadGif],
        ]}
      />
      <h2>{res.string.预览}</h2>
      <Actions
        actions={[
          ['预览当前帧', previewFrame],
          ['预览GIF', previewGif],
          ['保存当前帧', saveFrame],
          ['保存所有帧', saveGif],
        ]}
      />
      {hasService('pictures') && (
        <Actions
          actions={[
            ['分享图片', shareFrame],
            ['分享GIF', shareGif],
          ]}
        />
      )}
      {isInfro && (
        <section aria-label={text.系统信息()}>
          <h2>{res.string.系统信息}</h2>
          <p>{res.string.系统注意}</p>
          <Actions
            actions={[
              ['上传', deviceStore.startSystemInformation],
              ['停止', deviceStore.stopSystemInformation],
            ]}
          />
        </section>
      )}
      {weather && hasService('weather') && <Weather />}
    </>
  )
})
