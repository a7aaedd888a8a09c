import { observer } from 'mobx-react-lite'
import { useEffect, useEffectEvent, useState } from 'react'
import { res } from '../../../res/index.ts'
import type { DeviceObject } from '../../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { useQuestion } from '../../utils/useQuestion.ts'
import { KeyCalibration } from './KeyCalibration.tsx'

/** When to calibrate the switches' travel, and the steps of doing it. */
export const Calibration = observer(() => {
  const { deviceStore, toastStore } = useStore()
  const question = useQuestion()
  /** The keyboard that waits for its keys to be pressed. */
  const [pressed, setPressed] = useState<DeviceObject>()
  /** Asked again as the view goes, which is not drawn for the next device. */
  const isPressing = () => pressed !== undefined && pressed === deviceStore.currentDev

  /** First the keys at rest; then the user presses each one down. */
  const calibrate = async () => {
    toastStore.setLoadingTips(res.text.正在进行行程校准请勿触碰设备())
    if (await deviceStore.startCalibration()) setPressed(deviceStore.currentDev)
    toastStore.setLoadingTips()
  }
  /** A keyboard that refuses the end still types nothing, so the way to end it stays. */
  const finish = async () => {
    if (await deviceStore.setKeyMagnetismCalibrationMaximum(false)) setPressed(undefined)
  }
  // The mode also ends when this view goes. That of a keyboard that is no longer selected has ended already.
  const leave = useEffectEvent(() => isPressing() && finish())
  useEffect(() => () => void leave(), [])
  const ask = () =>
    question({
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
      {isPressing() && <KeyCalibration finishHandler={finish} />}
    </>
  )
})
