import { deflateSync } from 'fflate'
import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { frameLimit } from '../../../store/pictures/frameLimit.ts'
import { drawTypeArr2Gif } from '../../../store/pictures/imgApi.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { hasService } from '../../hasService.ts'
import { currentScreen, refusesPictures } from './screen.ts'
import { sendAnimation, sendPicture } from './sendToScreen.ts'
import { startSystemInformation, stopSystemInformation } from './systemInformation.ts'

const MAX_DELAY = 255
/** Animations of shorter frames can't be stored. */
const MIN_STORED_DELAY = 10
/** Browsers play shorter frames slowly. */
const MIN_PREVIEW_DELAY = 20

const { text } = res

/** True, with a word to the user, when the screen does not take so many frames. */
function hasTooManyFrames(): boolean {
  const { drawStore, toastStore } = storeRegistry
  const limit = frameLimit(currentScreen())
  const tooMany = drawStore.allDrawArr.length > limit
  if (tooMany) toastStore.setInfo(`${text.最大只能添加()}${limit}${text.张图片()}`)
  return tooMany
}

/** True, with the given word to the user, when there is no second frame. */
function isSingle(message: MessageKey): boolean {
  const { drawStore, toastStore } = storeRegistry
  const single = drawStore.allDrawArr.length < 2
  if (single) toastStore.setInfo(text[message]())
  return single
}

function isTooFast(): boolean {
  const { drawStore, toastStore } = storeRegistry
  const tooFast = drawStore.frameDelay < MIN_STORED_DELAY
  if (tooFast) toastStore.setErr(text.延迟低于10ms无法生成动画())
  return tooFast
}

/** All frames as one GIF; it is kept until a frame or the delay changes. */
async function animation(delay = storeRegistry.drawStore.frameDelay): Promise<Uint8Array | undefined> {
  const { drawStore } = storeRegistry
  const gif = drawStore.gifPathBuf ?? (await drawTypeArr2Gif(drawStore.allDrawArr, delay))
  drawStore.setGifPathBuf(gif)
  return gif
}

async function uploadFrame(): Promise<void> {
  const { drawStore } = storeRegistry
  if (!refusesPictures()) await sendPicture(drawStore.currentDrawArr, drawStore.picLayer)
}

async function uploadGif(): Promise<void> {
  const { drawStore } = storeRegistry
  if (refusesPictures() || isSingle('一张不能上传gif') || hasTooManyFrames()) return
  await sendAnimation(drawStore.allDrawArr, drawStore.frameDelay)
}

function previewFrame(): void {
  const { drawStore } = storeRegistry
  drawStore.setPngPathBuf(drawStore.currentDrawArr)
  drawStore.setIsPreview(true, { data: drawStore.currentDrawArr })
}

async function previewGif(): Promise<void> {
  const { drawStore } = storeRegistry
  if (isSingle('只有一张图片')) return
  const data = await animation(Math.max(MIN_PREVIEW_DELAY, drawStore.frameDelay))
  if (data) drawStore.setIsPreview(true, { data })
}

/** Keeps a picture or animation among the user's own works. */
async function save(bytes: Uint8Array, isGif: boolean): Promise<void> {
  const kind = isGif ? 'gif' : 'png'
  await storeRegistry.shareImageStore.shareLocalImage(
    deflateSync(bytes),
    currentScreen().isdot ? `dot_${kind}` : kind,
    text.未命名(),
  )
}

const saveFrame = () => save(storeRegistry.drawStore.currentDrawArr, false)

async function saveGif(): Promise<void> {
  if (isSingle('不可保存为gif格式图片') || isTooFast()) return
  const gif = await animation()
  if (gif) await save(gif, true)
}

function share(isGif: boolean): void {
  storeRegistry.shareImageStore.setImageIsGIF(isGif)
  storeRegistry.shareImageStore.setImageIsShare(true)
}

function shareFrame(): void {
  const { drawStore, toastStore } = storeRegistry
  if (drawStore.currentDrawArr.length === 0) {
    toastStore.setInfo(text.请先编辑一张图片())
    return
  }
  drawStore.setPngPathBuf(drawStore.currentDrawArr)
  share(false)
}

async function shareGif(): Promise<void> {
  if (isTooFast() || isSingle('只有一张图片') || hasTooManyFrames()) return
  if (await animation()) share(true)
}

const Actions = ({ actions }: { actions: [MessageKey, () => void][] }) =>
  actions.map(([name, act]) => (
    <wq.Button key={name} relative h={36} mode="BorderBackground" text={text[name]()} clickHandle={act} />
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
      <h3>{res.string.输入获取天气}</h3>
      <wq.TextInput
        relative
        h={24}
        value={city}
        usePlaceholder={res.useString.请输入城市}
        onChange={({ target }) => setCity(target.value)}
      />
      <Actions actions={[['发送', send]]} />
    </section>
  )
})

/** Sends the frames to the keyboard's screen, previews, keeps and shares them. */
export const ImageUpLoad = observer(() => {
  const { drawStore, toastStore } = useStore()
  const { isRgb, isInfro, weather, layer = ['1'] } = currentScreen()
  const layerLabel = isRgb ? text.静态图层() : text.图层()

  const setDelay = (delay: number) => {
    if (delay > MAX_DELAY) toastStore.setErr(text.输入的时间请勿超过255ms())
    drawStore.setFrameDelay(Math.min(delay, MAX_DELAY))
  }
  return (
    <>
      <div className="screen-setting">
        {text.延时()}
        <wq.SpinBox
          relative
          w={80}
          h={24}
          label={text.延时()}
          min={1}
          max={MAX_DELAY}
          step={1}
          value={drawStore.frameDelay}
          setValue={setDelay}
          changeFinished={setDelay}
        />
      </div>
      <div className="screen-setting">
        {layerLabel}
        <wq.ComboBox
          relative
          w={80}
          h={24}
          label={layerLabel}
          modes={layer}
          selectedValue={drawStore.picLayer + 1}
          onChange={(place) => drawStore.setPicLayer(Number(layer[place]) - 1)}
        />
      </div>
      <Actions
        actions={[
          ['上传当前帧', uploadFrame],
          ['上传GIF', uploadGif],
        ]}
      />
      <h3>{res.string.预览}</h3>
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
          <h3>{res.string.系统信息}</h3>
          <p>{res.string.系统注意}</p>
          <Actions
            actions={[
              ['上传', startSystemInformation],
              ['停止', stopSystemInformation],
            ]}
          />
        </section>
      )}
      {weather && <Weather />}
    </>
  )
})
