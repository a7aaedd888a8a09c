import { observer } from 'mobx-react-lite'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { noMenu } from './effects.ts'
import { LightPanel } from './LightPanel.tsx'

/** The lighting of a mouse. */
export const WheelLight = observer(() => {
  const { currentDev, currentConfig, setLightSetting } = useStore().deviceStore
  if (!currentDev) return null
  const { deviceType } = currentDev
  return (
    <section data-view="WheelLight">
      <wq.View x={0} y={0} w={560} h={480}>
        <LightPanel light={currentConfig.light} menu={deviceType.layout?.light ?? noMenu} setLight={setLightSetting} />
      </wq.View>
      <wq.View x={612} y={52} w={186} h={366}>
        <DevicePicture device={deviceType} />
      </wq.View>
    </section>
  )
})
