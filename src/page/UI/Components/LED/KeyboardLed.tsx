import { observer } from 'mobx-react-lite'
import { useEffect, useRef } from 'react'
import { isMac } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { BLACK, WHITE } from '../../../store/pictures/picture.ts'
import { useStore } from '../../../store/store.ts'
import { toHex } from '../../../utils/rgbNum.ts'
import { wq } from '../../../wq/index.ts'
import { PopColorPicker } from '../light/ColorPicker.tsx'
import { ScreenRGBLight } from '../light/ScreenRGBLight.tsx'
import { importFile } from '../works/importFile.ts'
import { DrawingSurface } from './DrawingSurface.tsx'
import { FrameStrip } from './FrameStrip.tsx'
import { LedConfig } from './LedConfig.tsx'
import { pitchOf } from './screen.ts'
import './led.css'

const BRUSH = 0

/** What is drawn with: tool, width and colour. */
const DrawingTools = observer(() => {
  const { drawStore } = useStore()
  const { drawWeight, inColour, penColour, selectTool } = drawStore
  const { isRgb } = drawStore.screen
  const { text } = res

  const modes = [text.黑白模式(), text.rgb模式()]
  const tools = [text.画笔工具(), text.橡皮擦()]
  const widths = ['1', '2', '3']

  const setMode = (mode: number) => {
    drawStore.setIsImgRgb(mode === 1)
    if (mode === 0) drawStore.setDrawColor(selectTool === BRUSH ? WHITE : BLACK)
  }
  const swap = () => drawStore.setDrawColor(penColour === WHITE ? BLACK : WHITE)
  const setTool = (tool: number) => {
    drawStore.setSelectTool(tool)
    if (!inColour) swap()
    else drawStore.setDrawColor(tool === BRUSH ? drawStore.RGBColor : BLACK)
  }
  const pick = (colour: number) => {
    drawStore.setDrawColor(colour)
    if (selectTool === BRUSH) drawStore.setRGBColor(colour)
  }
  const choice = (label: string, options: string[], chosen: number, choose: (place: number) => void) => (
    <span>
      {label}
      <wq.ComboBox
        relative
        w="auto"
        h={26}
        label={label}
        modes={options}
        selectedValue={options[chosen] ?? ''}
        onChange={choose}
      />
    </span>
  )
  return (
    <div className="drawing-tools">
      {isRgb && choice(text.模式(), modes, inColour ? 1 : 0, setMode)}
      {choice(text.绘制工具(), tools, selectTool, setTool)}
      {choice(text.粗细(), widths, drawWeight - 1, (place) => drawStore.setDrawWeight(place + 1))}
      <span>
        {inColour ? (
          <PopColorPicker label={text.画笔颜色()} color={penColour} setColor={pick} direction="down" />
        ) : (
          <wq.ColorBlock relative w={16} h={16} bg={toHex(penColour)} label={text.画笔颜色()} clickHandle={swap} />
        )}
        {text.画笔颜色()}
      </span>
    </div>
  )
})

/** The drawing board for pictures and animations on the keyboard's own screen. */
export const KeyboardLed = observer(() => {
  const { deviceStore, drawStore } = useStore()
  const { allDrawArr, screen, selectIndex, isUp, percentage, setZoom, zoom } = drawStore
  const { kbW, kbH, date, switchLanguage } = screen
  const { text } = res
  const chooser = useRef<HTMLInputElement>(null)

  useEffect(drawStore.forgetSteps, [])

  const width = pitchOf(screen) * kbW
  const isTall = pitchOf(screen) * kbH > 256
  const frame = Math.min(allDrawArr.length, Math.round(percentage * allDrawArr.length) + 1)
  const button = (label: string, act: () => void) => (
    <wq.Button
      key={label}
      relative
      w={isTall ? 130 : 'auto'}
      h="auto"
      mode="BorderBackground"
      text={label}
      clickHandle={act}
    />
  )
  return (
    <section className="drawing-board" data-view="KeyboardLed">
      <DrawingTools />
      <div className={isTall ? 'beside' : 'below'}>
        <div>
          <DrawingSurface />
          <FrameStrip />
        </div>
        <div className="board-buttons">
          {button(text.提示(), () => drawStore.setTipsOpen(true))}
          {button(text.选择图片(), () => chooser.current?.click())}
          {isMac() && [button(text.放大(), () => setZoom(zoom + 1)), button(text.缩小(), () => setZoom(zoom - 1))]}
          {date && button(text.调整屏幕时间(), deviceStore.setOLEDClock)}
          <output>{`${text.总帧数()}${selectIndex + 1}/${allDrawArr.length}`}</output>
          {isUp && <output>{`${text.上传中()}${frame} / ${allDrawArr.length}`}</output>}
          {switchLanguage && (
            <span>
              {text.中英切换()}
              <wq.SwitchButton
                relative
                w={40}
                h={20}
                label={text.中英切换()}
                skey={deviceStore.isSwitch}
                clickHandle={() => deviceStore.setOLEDLanguage(!deviceStore.isSwitch)}
              />
            </span>
          )}
        </div>
        {deviceStore.currentDev?.deviceType.otherSetting?.screenLight && <ScreenRGBLight />}
      </div>
      <LedConfig width={width > 512 ? 225 : 250} />
      <input
        ref={chooser}
        type="file"
        hidden
        onChange={({ target }) => {
          importFile(target.files, drawStore.load)
          target.value = ''
        }}
      />
    </section>
  )
})
