import { observer } from 'mobx-react-lite'
import { useRef, useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { isSameKey, painted } from '../../../store/pictures/keyColours.ts'
import { BLACK } from '../../../store/pictures/picture.ts'
import { useStore } from '../../../store/store.ts'
import { numToRgb, rgbToNum, toHex } from '../../../utils/rgbNum.ts'
import { wq } from '../../../wq/index.ts'
import { KeyColorPicker, PopColorPicker } from './ColorPicker.tsx'
import { EffectChoice } from './EffectChoice.tsx'
import type { LightMenu } from './effects.ts'
import { Field } from './Field.tsx'
import { LightLevel } from './LightLevel.tsx'
import { PaintSurface } from './PaintSurface.tsx'
import { PlayOption } from './PlayOption.tsx'
import { showsOtherPicture, toggleKey, writeKey } from './userPicture.ts'

/** The one colour of a single-colour board, as a pen. */
const LIT_PEN = 0x8c8c8c

interface UserPictureEditorProps {
  device: DeviceTypeRecord
  menu: LightMenu
}

/** The colour that keys are given together. */
const Pen = observer(({ menu }: { menu: LightMenu }) => {
  const { userPicStore } = useStore()
  const { r, g, b } = userPicStore.userColor
  const colour = rgbToNum(r, g, b)
  const label = res.text.当前使用颜色()
  const take = (chosen: number) => {
    userPicStore.userColor = numToRgb(chosen)
  }
  return (
    <Field label={label}>
      {menu.isRgb ? (
        <PopColorPicker label={label} color={colour} setColor={take} />
      ) : (
        <wq.ColorBlock
          relative
          w={22}
          h={22}
          label={label}
          bg={toHex(colour)}
          clickHandle={() => take(colour === BLACK ? LIT_PEN : BLACK)}
        />
      )}
    </Field>
  )
})

/** Gives each key a colour of its own: one key at a time, or several that are collected first. */
export const UserPictureEditor = observer(({ device, menu }: UserPictureEditorProps) => {
  const { deviceStore, isKeyStore, userPicStore } = useStore()
  const { currentConfig, currentLightPic: picture = [], setLightSetting, setLightPic } = deviceStore
  const { isMultiSelect, setIsMultiSelect } = isKeyStore
  const { colorArr, setColorArr, collect } = userPicStore
  const touched = useRef<KeyLayoutEntry>(undefined)
  const [edited, setEdited] = useState<KeyLayoutEntry>()

  const touch = (key: KeyLayoutEntry) => {
    if (isMultiSelect) collect({ hid: key.value, index: key.index })
    else touched.current = key
  }
  const finish = () => {
    const key = touched.current
    touched.current = undefined
    if (key && menu.isRgb) setEdited(key)
    else if (key) void toggleKey({ hid: key.value, index: key.index }, menu)
  }
  const endCollecting = () => {
    setColorArr([])
    setIsMultiSelect(false)
  }
  const confirm = async () => {
    endCollecting()
    if (colorArr.length > 0 && (await deviceStore.untilSure()))
      void setLightPic(painted(deviceStore.currentLightPic ?? [], colorArr))
  }

  const control = { light: currentConfig.light, menu, setLight: setLightSetting }
  const marks = picture.map(({ hid, index, rgb }) => {
    const collected = isMultiSelect ? colorArr.find((key) => isSameKey(key, { hid, index })) : undefined
    if (collected) return { hid, index, mode: { color: toHex(collected.rgb), type: 'ClickDefault' as const } }
    return { hid, index, mode: rgb ? { color: toHex(rgb), type: 'CustomWeight' as const } : undefined }
  })
  return (
    <section data-view="UserPictureEditor">
      <div className="light-panel">
        <EffectChoice {...control} />
        <LightLevel {...control} field="speed" />
        <Pen menu={menu} />
        <PlayOption {...control} />
        <LightLevel {...control} field="value" />
        <wq.CheckBox
          relative
          w={140}
          h={20}
          text={res.text.多选()}
          checkState={isMultiSelect}
          clickHandle={() => setIsMultiSelect(!isMultiSelect)}
        />
        <div className="light-line">
          {showsOtherPicture() && (
            <wq.Button
              relative
              w="auto"
              h={28}
              mode="Sparker"
              text={res.text.保存当前自定义层到配置设置()}
              clickHandle={deviceStore.saveLightPic}
            />
          )}
          {isMultiSelect && (
            <>
              <wq.Button
                relative
                w="auto"
                h={28}
                mode="BorderBackground"
                text={res.text.全选()}
                clickHandle={() => picture.forEach(collect)}
              />
              <wq.Button relative w="auto" h={28} mode="Border" text={res.text.取消()} clickHandle={endCollecting} />
              <wq.Button relative w="auto" h={28} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
            </>
          )}
        </div>
      </div>
      <wq.View x={10} y={170} w={871} h={288}>
        <PaintSurface device={device} marks={marks} touch={touch} finish={finish} />
        {edited && (
          <KeyColorPicker
            key={`${edited.value} ${edited.index}`}
            place={edited}
            color={picture.find((key) => isSameKey(key, { hid: edited.value, index: edited.index }))?.rgb ?? 0}
            setColor={(rgb) => writeKey({ hid: edited.value, index: edited.index, rgb }, menu)}
            close={() => setEdited(undefined)}
          />
        )}
      </wq.View>
    </section>
  )
})
