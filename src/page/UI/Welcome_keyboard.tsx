import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { startInfo } from '../desktop.ts'
import { res } from '../res/index.ts'
import { GA } from '../sdk/GA.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/basics.ts'
import { DevicePicture } from './Components/keyPath/DevicePicture.tsx'
import { DeviceStrip } from './DeviceStrip.tsx'
import { DevSleepLoading, Loading } from './Loading.tsx'
import { WindowButtons } from './WindowButtons.tsx'

/** The device chooser, shown until the user enters the configuration of a device. */
export const Welcome_keyboard = observer(() => {
  const { deviceStore, isKeyStore } = useStore()
  const device = deviceStore.currentDev?.deviceType
  useEffect(() => GA.trackPage('welcome'), [])
  const enter = () => isKeyStore.setIsSelectDev(true)
  return (
    <wq.View>
      <main data-view="Welcome_keyboard">
        <wq.Img x={40} y={24} w={200} h={60} type="完全装入" imgBg={startInfo().pictures.default_logo} />
        <wq.Text_h1 x={0} y={104} h={90} text={device?.displayName} />
        {/* For the pointer; the button under it does the same. */}
        <button type="button" className="chooser-picture" aria-hidden tabIndex={-1} onClick={enter}>
          {device && <DevicePicture device={device} animated />}
        </button>
        <wq.Button
          x={460}
          y={556}
          w={300}
          h={40}
          wqStyle={{ border: '1px solid var(--frame)', borderRadius: 'var(--corner)' }}
          mode="Bluer"
          text={res.text.点击进入配置()}
          clickHandle={enter}
        />
        <wq.View x={295} y={650} w={630} h={40}>
          <DeviceStrip />
        </wq.View>
        <Loading />
        <DevSleepLoading />
        <WindowButtons />
      </main>
    </wq.View>
  )
})
