import { useState } from 'react'
import { res } from '../../../res/index.ts'
import { venderSleep } from '../../../sdk/DriverIO/usb/venderEvents.ts'
import { useStore } from '../../../store/store.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import { wq } from '../../../wq/index.ts'
import { askInPopUp } from '../../utils/askInPopUp.tsx'
import { KeyCalibration } from './KeyCalibration.tsx'

const BUSY = '行程校准'

/** When to calibrate the switches' travel, and the steps of doing it. */
export function Calibration() {
  const { deviceStore, toastStore } = useStore()
  const [pressing, setPressing] = useState(false)

  /** First the keys at rest; then the user presses each one down. */
  const calibrate = async () => {
    toastStore.setLoadingTips(res.text.正在进行行程校准请勿触碰设备())
    toastStore.setState('bussy', BUSY)
    try {
      await deviceStore.setKeyMagnetismCalibration(true)
      await sleep(2000)
      await deviceStore.setKeyMagnetismCalibration(false)
      await venderSleep()
      await deviceStore.setKeyMagnetismCalibrationMaximum(true)
    } finally {
      toastStore.setState('idle', BUSY)
      await sleep(100)
      toastStore.setLoadingTips()
    }
    setPressing(true)
  }
  const finish = async () => {
    await deviceStore.setKeyMagnetismCalibrationMaximum(false)
    setPressing(false)
  }
  const ask = () =>
    askInPopUp({
      title: res.text.最大行程校准(),
      text: res.text.点击确认开始行程校准行程校验开始(),
      act: calibrate,
    })

  return (
    <>
      <p>{res.text.为保证键盘的有效使用请您在出现以下情况时先进行行程校准()}</p>
      <p>{res.text.插拔更换轴体()}</p>
      <p>{res.text.霍尔提示升级固件()}</p>
      <p>{res.text.键盘无法使用()}</p>
      <wq.Button relative w={200} h={34} mode="BorderBackground" text={res.text.开始校准()} clickHandle={ask} />
      {pressing && <KeyCalibration finishHandler={finish} />}
    </>
  )
}
