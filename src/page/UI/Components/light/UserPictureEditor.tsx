import { compareStructural } from 'mobx'
import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import type { UserPicItem } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { numToRgb, rgbToNum } from '../../../unitys/rgbNum.ts'
import { wq } from '../../../wq/index.ts'
import { KeyboardBlocks } from '../home/KeyboardBlocks.tsx'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { PopColorPicker } from './ColorPicker.tsx'
import { toHex } from './colour.ts'
import { effectOf, type LightMenu } from './effects.ts'
import { Field, LightPanel } from './LightPanel.tsx'
import { isSameKey, painted, takesSingleKeys, toggled } from './userPicture.ts'

type Key = Pick<UserPicItem, 'hid' | 'index'>

/** Paints a colour on each key: one at a time, or on several that were picked first. */
export const UserPictureEditor = observer(({ device, menu }: { device: DeviceTypeRecord; menu: LightMenu }) => {
  const { deviceStore, isKeyStore, userPicStore } = useStore()
  const { currentConfig, currentLightPic: picture = [] } = deviceStore
  const { isMultiSelect } = isKeyStore
  const [picked, setPicked] = useState<Key[]>([])
  const { r, g, b } = userPicStore.userColor
  const colour = rgbToNum(r, g, b)

  const paint = (keys: Key[], rgb: number) => {
    const next = painted(picture, keys, rgb)
    const [key] = keys
    const item = keys.length === 1 && key ? next.find((other) => isSameKey(other, key)) : undefined
    const slot = effectOf(menu, currentConfig.light)?.options?.indexOf(currentConfig.light?.option ?? '') ?? 0
    if (compareStructural(next, picture)) return
    if (item && takesSingleKeys(device.id)) void deviceStore.setLightPicSimple(item, slot)
    else void deviceStore.setLightPic(next)
  }
  const press = (key: Key) => {
    if (isMultiSelect) {
      const others = picked.filter((other) => !isSameKey(other, key))
      setPicked(others.length < picked.length ? others : [...picked, key])
      return
    }
    const item = picture.find((other) => isSameKey(other, key))
    if (item) paint([key], menu.isRgb ? colour : toggled(item.rgb))
  }
  const endPicking = () => {
    setPicked([])
    isKeyStore.setIsMultiSelect(false)
  }
  const confirm = () => {
    paint(picked, colour)
    endPicking()
  }

  const marks = picture.map(({ hid, index, rgb }) => ({
    hid,
    index,
    mode: {
      color: toHex(picked.some((key) => isSameKey(key, { hid, index })) ? colour : rgb),
      type: 'CustomWeight' as const,
    },
  }))
  return (
    <section data-view="UserPictureEditor">
      <LightPanel light={currentConfig.light} menu={menu} setLight={deviceStore.setLightSetting}>
        <Field label={res.text.当前使用颜色()}>
          <PopColorPicker
            label={res.text.当前使用颜色()}
            color={colour}
            setColor={(chosen) => {
              userPicStore.userColor = numToRgb(chosen)
            }}
          />
        </Field>
        <wq.CheckBox
          relative
          w={100}
          h={20}
          text={res.text.多选()}
          checkState={isMultiSelect}
          clickHandle={() => isKeyStore.setIsMultiSelect(!isMultiSelect)}
        />
        {isMultiSelect && (
          <div className="light-actions">
            <wq.Button
              relative
              w="auto"
              h={28}
              mode="BorderBackground"
              text={res.text.全选()}
              clickHandle={() => setPicked(picture)}
            />
            <wq.Button relative w="auto" h={28} mode="Border" text={res.text.取消()} clickHandle={endPicking} />
            <wq.Button relative w="auto" h={28} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
          </div>
        )}
      </LightPanel>
      <wq.View x={10} y={170} w={871} h={288}>
        <DevicePicture device={device} />
        <KeyboardBlocks
          deviceLayout={res.键鼠坐标.get(device.name)}
          changedValue={marks}
          mode="Custom"
          clickHandle={(hid, _name, _x, _y, _w, _h, index) => press({ hid, index })}
        />
      </wq.View>
    </section>
  )
})
