import { observer } from 'mobx-react-lite'
import { res } from '../res/index.ts'
import { useStore } from '../store/store.ts'
import { Button, ButtonELL } from '../wq/button.tsx'
import { Text, TextEll } from '../wq/text.tsx'
import { DeviceStrip } from './DeviceStrip.tsx'

interface BottomProps {
  /** The panel of profiles. */
  configurationOpen: boolean
  setConfigurationOpen: (isOpen: boolean) => void
}

/** The bar under the pages: the devices, the factory reset and the profile in use. */
export const Bottom = observer(({ configurationOpen, setConfigurationOpen }: BottomProps) => {
  const { deviceStore, macroStore } = useStore()
  const { localId, name } = deviceStore.currentConfig

  const reset = () => {
    if (!macroStore.checkIsRec()) void deviceStore.setReset()
  }
  const toggleProfiles = () => {
    if (!macroStore.checkIsRec('setErr')) setConfigurationOpen(!configurationOpen)
  }

  return (
    <footer className="bottom-bar" data-view="Bottom">
      <TextEll type="配置页名称" text={deviceStore.currentDev?.deviceType.displayName} />
      <DeviceStrip />
      <Button
        text={res.text.恢复默认()}
        textW="auto"
        img={{ src: res.img.leftbar_recovery, size: { w: 18, h: 18 } }}
        clickHandle={reset}
      />
      <Text type="描述" text={res.text.配置()} />
      <ButtonELL
        text={name || (localId === undefined ? res.text.未能读取设备() : res.text.未命名())}
        textW="auto"
        img={{ src: res.img.bottom_configure, size: { w: 12, h: 12 } }}
        reverse
        classname="panel-button"
        isHighlight={configurationOpen}
        clickHandle={toggleProfiles}
      />
    </footer>
  )
})
