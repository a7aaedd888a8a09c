import { observer } from 'mobx-react-lite'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { noMenu } from './effects.ts'
import { LightPanel } from './LightPanel.tsx'

/** The light strip of a keyboard. */
export const LEDRGBLight = observer(() => {
  const { currentDev, currentConfig, setSLEDParam } = useStore().deviceStore
  if (!currentDev) return null
  const { deviceType } = currentDev
  return (
    <section data-view="LEDRGBLight">
      <LightPanel
        light={currentConfig.logoLight}
        menu={deviceType.logoLayout?.light ?? noMenu}
        setLight={setSLEDParam}
      />
      <wq.View x={10} y={170} w={871} h={288}>
        <DevicePicture device={deviceType} />
      </wq.View>
    </section>
  )
})
