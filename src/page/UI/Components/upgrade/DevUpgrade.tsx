import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import { res } from '../../../res/index.ts'
import { GA } from '../../../sdk/GA.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { CloseCross } from '../../utils/CloseCross.tsx'
import { Modal } from '../../utils/Modal.tsx'
import { Progress } from '../../utils/Progress.tsx'
import { toToast } from '../../utils/Toast.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import './upgrade.css'
import { upgradeDevice } from './upgradeDevice.ts'

/** The firmware upgrade of the current device. Its button waits a moment, so that nobody presses it by accident. */
export const DevUpgrade = observer(() => {
  const { deviceStore, upgradeStore } = useStore()
  const { count, upgradeProgressDev: progress, closeDevUpgrade: close } = upgradeStore
  const [running, setRunning] = useState(false)
  const { currentDev } = deviceStore
  const [opened] = useState(currentDev)
  const device = currentDev?.deviceType
  const version = Number(deviceStore.currentDevVersion)

  // The dialog belongs to the device that it was opened for.
  const isOther = currentDev !== undefined && currentDev !== opened && !running
  useEffect(() => {
    if (isOther) close()
  }, [isOther, close])

  // No layer covers the cross of the window's frame, so the browser is made to ask.
  useEffect(() => {
    if (!running) return
    const ask = (event: Event) => event.preventDefault()
    window.addEventListener('beforeunload', ask)
    return () => window.removeEventListener('beforeunload', ask)
  }, [running])

  const upgrade = async () => {
    if (count > 0 || !currentDev) return
    setRunning(true)
    try {
      if (!(await upgradeDevice(currentDev))) return
      toToast('info', res.text.升级成功())
      GA.trackPage('DevUpgradeUI')
      close()
    } finally {
      setRunning(false)
    }
  }
  if (running) return <Progress rate={progress} />
  return (
    <Modal view="DevUpgrade" label={res.text.升级固件()} onEscape={close}>
      <wq.View form="DefaultBackground" />
      <div className="upgrade">
        <h2>{res.text.升级固件()}</h2>
        <div className={device?.type === 'mouse' ? 'mouse' : 'keyboard'}>
          {device ? <DevicePicture device={device} /> : res.text.设备被拔出()}
        </div>
        <p>
          {res.text.固件升级提示()}. {res.text.固件升级完()}
        </p>
        <p>{res.text.升级提示()}</p>
        <wq.Button
          relative
          w={200}
          h={38}
          mode="Sparker"
          text={count > 0 ? `${res.text.更新()} (${count})` : res.text.更新()}
          isDisabled={count > 0 || !device}
          clickHandle={upgrade}
        />
        {!Number.isNaN(version) && (
          <small>
            {res.text.当前固件版本()}: {version.toString(16)}
          </small>
        )}
      </div>
      <CloseCross x={1176} y={14} close={close} />
    </Modal>
  )
})
