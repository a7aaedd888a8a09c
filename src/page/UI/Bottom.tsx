import { observer } from 'mobx-react-lite'
import { res } from '../res/index.ts'
import { store } from '../store/openViews.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/index.ts'
import { DeviceStrip } from './DeviceStrip.tsx'

/** The bar under the pages: the devices, the factory reset and the profile in use. */
export const Bottom = observer(() => {
  const { deviceStore, macroStore, toastStore } = useStore()
  const { configurationOpen } = store.state

  const reset = () => {
    if (macroStore.recodingState !== 'stop') {
      toastStore.setInfo(res.text.请先停止录制())
      return
    }
    void deviceStore.setReset()
  }
  const toggleProfiles = () => {
    if (macroStore.recodingState === 'recording') {
      toastStore.setErr(res.text.请先停止录制())
      return
    }
    store.setState.configurationOpen(!configurationOpen)
  }

  return (
    <footer>
      <wq.FlexViewOver x={10} y={667} w={1200} h={61} alignItems="center" className="bottom-bar" data-view="Bottom">
        <wq.TextEll
          relative
          w={190}
          h="auto"
          marginRight={16}
          type="配置页名称"
          text={deviceStore.currentDev?.deviceType.displayName}
        />
        <wq.View relative w={525} h={40} marginRight={24} wqStyle={{ flex: '1 1 0', maxWidth: 625 }}>
          <DeviceStrip />
        </wq.View>
        <wq.Button
          relative
          w="auto"
          h={30}
          mode="Lighter"
          text={res.text.恢复默认()}
          textW="auto"
          img={{ src: res.img.leftbar_recovery, size: { w: 18, h: 18 } }}
          clickHandle={reset}
        />
        <wq.Text relative w="auto" h="auto" wqStyle={{ margin: '0 8px 0 auto' }} type="描述" text={res.text.配置()} />
        <wq.ButtonELL
          relative
          w="auto"
          h={30}
          wqStyle={{ maxWidth: 200 }}
          mode="Lighter"
          text={deviceStore.currentConfig?.name}
          textW="auto"
          img={{ src: res.img.bottom_configure, size: { w: 12, h: 12 } }}
          reverse
          classname="notoutside"
          isHightLight={configurationOpen}
          clickHandle={toggleProfiles}
        />
      </wq.FlexViewOver>
    </footer>
  )
})
