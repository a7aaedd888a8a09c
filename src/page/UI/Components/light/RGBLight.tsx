import { observer } from 'mobx-react-lite'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { CustomLight } from './CustomLight.tsx'
import { noMenu } from './effects.ts'
import { LightPanel } from './LightPanel.tsx'
import { UserPictureEditor } from './UserPictureEditor.tsx'

/** The lighting of the keys. */
export const RGBLight = observer(() => {
  const { deviceStore } = useStore()
  const { currentDev, setLightSetting } = deviceStore
  const { light } = deviceStore.currentConfig
  const device = currentDev?.deviceType
  const menu = device?.layout?.light ?? noMenu
  if (!device) return null
  if (light?.type === 'LightUserPicture' && !deviceStore.blockSetLight) {
    return <UserPictureEditor device={device} menu={menu} />
  }
  if (light?.type === 'LightUserColor' && !deviceStore.blockSetLight) return <CustomLight device={device} menu={menu} />
  return (
    <section data-view="RGBLight">
      <LightPanel light={light} menu={menu} setLight={setLightSetting} />
      <wq.View x={10} y={170} w={871} h={288}>
        <DevicePicture device={device} glow={menu.isRgb && !light?.dazzle ? light?.rgb : undefined} />
      </wq.View>
    </section>
  )
})
