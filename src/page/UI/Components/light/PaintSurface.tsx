import { observer } from 'mobx-react-lite'
import type { PointerEvent } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { KeyboardBlocks } from '../home/KeyboardBlocks.tsx'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { placedKeys } from '../keyPath/placedKeys.ts'
import { toHex } from './colour.ts'
import { isSameKey, painted } from './userPicture.ts'
import { MAX_FRAMES } from './writeAnimation.ts'

interface PaintSurfaceProps {
  device: DeviceTypeRecord
  /** Each key gets a colour of its own. */
  random: boolean
  /** A press takes the key's colour instead of painting it. */
  picking: boolean
}

/** The keyboard as it looks in one frame. Keys are painted by drawing over them. */
export const PaintSurface = observer(({ device, random, picking }: PaintSurfaceProps) => {
  const { deviceStore, toastStore, userGifStore } = useStore()
  const { autoRecord, currentSelect, currentUserPic, drawColor, userPicFrames } = userGifStore
  const layout = res.键鼠坐标.get(device.name)
  const keys = placedKeys(layout).filter(({ knob }) => !knob)

  const paint = ({ value: hid, index }: Pick<KeyLayoutEntry, 'value' | 'index'>) => {
    const item = currentUserPic.find((other) => isSameKey(other, { hid, index }))
    if (!item) return
    if (picking) return userGifStore.setDrawColor(item.rgb)
    if (autoRecord && userPicFrames.length >= MAX_FRAMES) {
      return toastStore.setInfo(`${res.text.最大只能添加()}${MAX_FRAMES}`)
    }
    const rgb = random ? Math.round(Math.random() * 0xffffff) : drawColor
    userGifStore.currentUserPic = painted(currentUserPic, [item], rgb)
    if (autoRecord) userGifStore.addRecordArrItem({ ...item, rgb })
  }
  const follow = (event: PointerEvent<HTMLDivElement>) => {
    if (event.buttons !== 1) return
    const box = event.currentTarget.getBoundingClientRect()
    const x = ((event.clientX - box.left) / box.width) * 871
    const y = ((event.clientY - box.top) / box.height) * 288
    const key = keys.find((entry) => x >= entry.x && x <= entry.x + entry.w && y >= entry.y && y <= entry.y + entry.h)
    if (key) paint(key)
  }
  const endStroke = () => {
    userGifStore.setCurrentSelect(currentSelect)
    userGifStore.autoReRecordArr(deviceStore.currentDev?.defaultMatrix ?? [])
  }

  return (
    <div
      className="paint-surface"
      onPointerDown={follow}
      onPointerMove={follow}
      onPointerUp={endStroke}
      onPointerLeave={({ buttons }) => buttons === 1 && endStroke()}
      // A pointer has painted already; the keys' own clicks are those of the keyboard.
      onClickCapture={(event) => event.detail > 0 && event.stopPropagation()}
    >
      <DevicePicture device={device} />
      <KeyboardBlocks
        deviceLayout={layout}
        mode="Custom"
        changedValue={currentUserPic
          .filter(({ rgb }) => rgb !== 0)
          .map(({ hid, index, rgb }) => ({ hid, index, mode: { color: toHex(rgb), type: 'CustomWeight' } }))}
        clickHandle={(value, _name, _x, _y, _w, _h, index) => {
          paint({ value, index })
          endStroke()
        }}
      />
    </div>
  )
})
