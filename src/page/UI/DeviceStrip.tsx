import { observer } from 'mobx-react-lite'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import { res } from '../res/index.ts'
import { connectionOf } from '../sdk/DriverIO/usb/connection.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/basics.ts'

const picture = ({ type, is24, isblue }: DeviceTypeRecord) => {
  if (type === 'mouse') return res.img.bottom_mouse
  if (is24) return res.img.bottom_keyboard_24g
  return isblue ? res.img.bottom_keyboard_blue : res.img.bottom_keyboard
}

interface DeviceBlockProps {
  device: DeviceTypeRecord
  isHighlight: boolean
  clickHandle: () => void
}

const DeviceBlock = ({ device, isHighlight, clickHandle }: DeviceBlockProps) => (
  <wq.View relative w={40} h={25} wqStyle={{ flex: 'none' }}>
    <wq.VerticalLine x={0} w={1} />
    <wq.Button
      x={14}
      y={1}
      w={22}
      h={22}
      label={device.displayName}
      img={{ src: picture(device) }}
      isHighlight={isHighlight}
      clickHandle={clickHandle}
    />
  </wq.View>
)

/** One icon for each connected device; a click makes it the current one. */
export const DeviceStrip = observer(() => {
  const { deviceStore, macroStore, toastStore } = useStore()
  const { deviceArr, currentSelectIndex } = deviceStore

  const select = (place: number, device: DeviceTypeRecord) => {
    if ((device.is24 || device.isblue) && toastStore.isAsleep(device)) {
      toastStore.setInfo(res.text.请先按任意键唤醒键盘())
      return
    }
    macroStore.stopHook()
    deviceStore.setCurrentSelectIndex(place)
  }

  return (
    <fieldset className="device-strip scroll-x" aria-label={res.text.设备()}>
      {deviceArr.map(({ deviceType }, place) => (
        <DeviceBlock
          key={connectionOf(deviceType)}
          device={deviceType}
          isHighlight={place === currentSelectIndex}
          clickHandle={() => select(place, deviceType)}
        />
      ))}
    </fieldset>
  )
})
