import { observer } from 'mobx-react-lite'
import { type PointerEvent, useRef } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { KeyboardBlocks, type KeyMark } from '../home/KeyboardBlocks.tsx'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { placedKeys } from '../keyPath/placedKeys.ts'

const WIDTH = 871
const HEIGHT = 288

interface PaintSurfaceProps {
  device: DeviceTypeRecord
  /** What the keys show. */
  marks: readonly KeyMark[]
  /** A stroke came to the key. */
  touch: (key: KeyLayoutEntry) => void
  /** The stroke is over. */
  finish: () => void
}

/** A keyboard whose keys are painted, by drawing over them or one at a time. */
export const PaintSurface = observer(({ device, marks, touch, finish }: PaintSurfaceProps) => {
  const layout = res.键鼠坐标.get(device.name)
  const keys = placedKeys(layout).filter(({ knob, userColor }) => !knob || userColor)
  /** Where the stroke is: each key is touched when the pointer comes to it. */
  const under = useRef(-1)

  const follow = (event: PointerEvent<HTMLDivElement>) => {
    if (!event.currentTarget.hasPointerCapture(event.pointerId)) return
    const box = event.currentTarget.getBoundingClientRect()
    // A quick hand or a busy page makes one event of several movements.
    for (const { clientX, clientY } of [...event.nativeEvent.getCoalescedEvents(), event]) {
      const x = ((clientX - box.left) / box.width) * WIDTH
      const y = ((clientY - box.top) / box.height) * HEIGHT
      const place = keys.findIndex((key) => x >= key.x && x <= key.x + key.w && y >= key.y && y <= key.y + key.h)
      const key = keys[place]
      if (key && place !== under.current) touch(key)
      under.current = place
    }
  }
  return (
    <div
      className="paint-surface"
      onPointerDown={(event) => {
        if (event.button !== 0) return
        event.currentTarget.setPointerCapture(event.pointerId)
        under.current = -1
        follow(event)
      }}
      onPointerMove={follow}
      onLostPointerCapture={finish}
      // A pointer has painted already; the keys' own clicks are those of the keyboard.
      onClickCapture={(event) => event.detail > 0 && event.stopPropagation()}
    >
      <DevicePicture device={device} />
      <KeyboardBlocks
        deviceLayout={layout}
        mode="Custom"
        changedValue={marks}
        clickHandle={(key) => {
          touch(key)
          finish()
        }}
      />
    </div>
  )
})
