import { observer } from 'mobx-react-lite'
import { useEffect, useRef, useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { isTooFast } from '../../../store/pictures/frameDelay.ts'
import { isSameKey } from '../../../store/pictures/keyColours.ts'
import { useStore } from '../../../store/store.ts'
import { toHex } from '../../../utils/rgbNum.ts'
import { wq } from '../../../wq/index.ts'
import { hasService } from '../../hasService.ts'
import { layoutToPicSize } from '../keyPath/layoutToPicSize.ts'
import { DelayField } from '../works/DelayField.tsx'
import { importFile } from '../works/importFile.ts'
import { AnimationFrames } from './AnimationFrames.tsx'
import { PopColorPicker } from './ColorPicker.tsx'
import { EffectChoice } from './EffectChoice.tsx'
import type { LightMenu } from './effects.ts'
import { PaintSurface } from './PaintSurface.tsx'
import { writeAnimation } from './writeAnimation.ts'

/** Draws an animation with a colour for each key. */
export const CustomLight = observer(({ device, menu }: { device: DeviceTypeRecord; menu: LightMenu }) => {
  const { deviceStore, shareImageStore, userGifStore } = useStore()
  const { autoRecord, currentUserPic, drawColor, frameDelay, rememberRecord } = userGifStore
  const [picking, setPicking] = useState(false)
  const [random, setRandom] = useState(false)
  const file = useRef<HTMLInputElement>(null)
  const matrix = deviceStore.currentDev?.defaultMatrix ?? []
  useEffect(() => userGifStore.stopPlay, [userGifStore])

  const load = (chosen: File) =>
    userGifStore.file2frames(chosen, layoutToPicSize(res.键鼠坐标.get(device.name).layout), matrix, device.name)
  const touch = ({ value: hid, index }: KeyLayoutEntry) => {
    const taken = currentUserPic.find((key) => isSameKey(key, { hid, index }))?.rgb
    const rgb = random ? Math.round(Math.random() * 0xffffff) : drawColor
    if (!picking) userGifStore.paintKey({ hid, index, rgb })
    else if (taken !== undefined) userGifStore.setDrawColor(taken)
  }
  const withFile = (use: (file: Uint8Array, target: 'keys') => unknown) => async () => {
    const gif = !isTooFast(frameDelay) && (await userGifStore.keyboardGIF())
    if (gif) await use(gif, 'keys')
  }
  const save = withFile(shareImageStore.saveWork)
  const share = withFile(shareImageStore.askToShare)
  const write = () =>
    writeAnimation(async () => ({ frames: userGifStore.framesFor(matrix), delays: userGifStore.delayArr }))

  const frameTools: [string, () => void][] = [
    [res.text.加帧(), () => userGifStore.addUserPic(matrix)],
    [res.text.减当前帧(), userGifStore.reduceUserPic],
    [res.text.减所有帧(), () => userGifStore.reduceAllUserPic(matrix)],
    [res.text.复制上一帧(), userGifStore.copyPreFrame],
    [res.text.清除颜色(), () => userGifStore.initCurrentUserPic(matrix)],
  ]
  const workTools: [string, () => void][] = [
    [res.text.选择图片(), () => file.current?.click()],
    [res.text.保存到我的灯效作品(), save],
  ]
  if (hasService('pictures')) workTools.push([res.text.分享(), share])
  const button = (text: string, mode: 'BorderBackground' | 'Sparker', press: () => void) => (
    <wq.Button key={text} relative w="auto" h={28} mode={mode} text={text} clickHandle={press} />
  )
  const check = (text: string, checkState: boolean, toggle: () => void) => (
    <wq.CheckBox relative w="auto" h={16} text={text} checkState={checkState} clickHandle={toggle} />
  )
  const record = (mode: 'single' | 'all', text: string) =>
    check(text, autoRecord === mode, () => userGifStore.setAutoRecord(autoRecord === mode ? undefined : mode))
  const endingPicking = (press: () => void) => () => {
    setPicking(false)
    press()
  }
  const togglePicking = () => {
    setPicking(!picking)
    if (picking) setRandom(false)
  }

  return (
    <section data-view="CustomLight">
      <div className="light-panel">
        <EffectChoice light={deviceStore.currentConfig.light} menu={menu} setLight={deviceStore.setLightSetting} />
        <div className="paint-tools">
          <div className="light-line">
            <PopColorPicker label={res.text.颜色()} color={drawColor} setColor={userGifStore.setDrawColor} />
            {res.text.颜色()}
            {button(
              picking ? res.text.正在取色() : res.text.取色(),
              picking ? 'Sparker' : 'BorderBackground',
              togglePicking,
            )}
            {check(res.text.随机颜色(), random, () => setRandom(!random))}
          </div>
          <div className="light-line">
            {record('single', res.text.自动加帧单())}
            {record('all', res.text.自动加帧满())}
            <wq.Button
              relative
              w="auto"
              h={28}
              mode="BorderBackground"
              text={res.text.撤回自动加帧()}
              isDisabled={!autoRecord || !rememberRecord}
              clickHandle={userGifStore.revokeRecordAutoAdd}
            />
          </div>
        </div>
      </div>
      <wq.View x={10} y={92} w={871} h={288}>
        <PaintSurface
          device={device}
          marks={currentUserPic
            .filter(({ rgb }) => rgb !== 0)
            .map(({ hid, index, rgb }) => ({ hid, index, mode: { color: toHex(rgb), type: 'CustomWeight' } }))}
          touch={touch}
          finish={() => userGifStore.autoReRecordArr(matrix)}
        />
      </wq.View>
      <wq.View x={10} y={388} w={871} h={60}>
        <AnimationFrames />
      </wq.View>
      <div className="frame-tools">
        {frameTools.map(([text, press]) => button(text, 'BorderBackground', endingPicking(press)))}
      </div>
      <div className="frame-tools">
        {workTools.map(([text, press]) => button(text, 'BorderBackground', press))}
        {button(res.text.写入(), 'Sparker', write)}
        <span>{res.text.所有帧率()}</span>
        <DelayField label={res.text.所有帧率()} delay={frameDelay} setDelay={userGifStore.setAllDelays} />
      </div>
      <input
        ref={file}
        type="file"
        accept="image/*"
        hidden
        onChange={({ target }) => {
          importFile(target.files, load)
          target.value = ''
        }}
      />
    </section>
  )
})
