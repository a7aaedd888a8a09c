import { observer } from 'mobx-react-lite'
import { useEffect, useRef, useState } from 'react'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { GA } from '../../../sdk/GA.ts'
import { useStore } from '../../../store/store.ts'
import { WindowButtons } from '../../WindowButtons.tsx'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import './upgrade.css'

/** Drawn only while it can be seen: the keys of hundreds of models would slow the page down, and the upgrade with it. */
function PictureInView({ model }: { model: DeviceTypeRecord }) {
  const place = useRef<HTMLSpanElement>(null)
  const [isInView, setInView] = useState(false)
  useEffect(() => {
    const watcher = new IntersectionObserver((changes) => setInView(!!changes.at(-1)?.isIntersecting))
    if (place.current) watcher.observe(place.current)
    return () => watcher.disconnect()
  }, [])
  return <span ref={place}>{isInView && <DevicePicture device={model} />}</span>
}

/** Shown while a device waits in its boot loader because an upgrade broke off: the user names the model. */
export const Help = observer(() => {
  const {
    deviceStore: { currentDev },
    helpStore,
    upgradeStore,
  } = useStore()
  useEffect(() => {
    if (!currentDev) return
    void helpStore.getCurrentCompanyDevList()
    GA.trackPage('help')
  }, [currentDev, helpStore])

  const choose = (model: DeviceTypeRecord) => {
    helpStore.chooseModel(model)
    upgradeStore.openDevUpgrade()
  }
  return (
    <main className="help-page" data-view="Help">
      <p role="alert">{res.text.您的设备在升级过程中出现了问题请选择您的设备型号重新进行升级升级过程中不要拔出USB()}</p>
      <div className="scroll-y">
        {helpStore.finalList
          .flatMap(({ dev }) => dev)
          .map((model) => (
            <button key={model.id} type="button" onClick={() => choose(model)}>
              <PictureInView model={model} />
              {model.displayName}
              <small>
                id: {model.id}, {model.name}
              </small>
            </button>
          ))}
      </div>
      <p>{res.text.后果自行承担()}</p>
      <p>{res.text.请联系客服()}</p>
      <WindowButtons />
    </main>
  )
})
