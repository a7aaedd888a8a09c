import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import { res } from '../../../res/index.ts'
import { keyAddresses, positionOf } from '../../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { placedKeys } from '../keyPath/placedKeys.ts'

const POLL = 10

/** Asks the user to press every key down, and shows which ones are done where the keyboard tells. */
export const KeyCalibration = observer(({ finishHandler }: { finishHandler: () => void }) => {
  const { deviceStore } = useStore()
  const { currentDev } = deviceStore
  const device = currentDev?.deviceType
  const isLive = device?.otherSetting?.maximumStrokeTip === true && !device.is24 && !device.isblue
  const [travelled, setTravelled] = useState<number[]>([])

  useEffect(() => {
    if (!isLive) return
    let reading = false
    const timer = setInterval(async () => {
      if (reading) return
      reading = true
      // A reading that fails is followed by the next one.
      const values = await deviceStore.getMagnetismCalibrationValue().catch(() => undefined)
      setTravelled(values ?? [])
      reading = false
    }, POLL)
    return () => clearInterval(timer)
  }, [isLive, deviceStore])

  const live = () => {
    if (!isLive || !currentDev || !device) return null
    const keys = keyAddresses(currentDev.defaultMatrix)
    const isDone = (original: number, index?: number) =>
      (travelled[positionOf(keys, { original, index }) ?? -1] ?? 0) >= 1
    return (
      <wq.View relative w={871} h={288}>
        <DevicePicture device={device} />
        {placedKeys(res.键鼠坐标.get(device.name))
          .filter(({ knob }) => !knob)
          .map(({ value, index, x, y, w, h }) => (
            <span
              key={`${x} ${y}`}
              className="calibrated-key"
              data-done={isDone(value, index)}
              style={{ left: x, top: y, width: w, height: h }}
            />
          ))}
      </wq.View>
    )
  }
  const text = res.text.请依次将每个按键轻按到底请勿遗漏可重复按按键()
  return (
    <Modal view="KeyCalibration" label={text} deaf>
      <div className="calibration">
        <p>{text}</p>
        {live()}
        <wq.Button relative w={170} h={36} mode="Sparker" text={res.text.确认()} clickHandle={finishHandler} />
      </div>
    </Modal>
  )
})
