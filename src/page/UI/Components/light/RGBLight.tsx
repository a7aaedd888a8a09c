import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { CaptureRoute } from './CaptureRoute.tsx'
import { CustomLight } from './CustomLight.tsx'
import { EffectChoice } from './EffectChoice.tsx'
import { noMenu } from './effects.ts'
import { Dazzle, LightColour } from './LightColour.tsx'
import { LightLevel } from './LightLevel.tsx'
import { PlayOption } from './PlayOption.tsx'
import { UserPictureEditor } from './UserPictureEditor.tsx'

/** The lighting of the keys. */
export const RGBLight = observer(() => {
  const { blockSetLight, currentConfig, currentDev, setLightSetting } = useStore().deviceStore
  if (!currentDev) return null
  const device = currentDev.deviceType
  const { light } = currentConfig
  const menu = device.layout?.light ?? noMenu
  if (light?.type === 'LightUserPicture' && !blockSetLight) return <UserPictureEditor device={device} menu={menu} />
  if (light?.type === 'LightUserColor' && !blockSetLight) return <CustomLight device={device} menu={menu} />

  const control = { light, menu, setLight: setLightSetting }
  return (
    <section data-view="RGBLight">
      <div className="light-panel">
        <EffectChoice {...control} />
        <LightLevel {...control} field="speed" isDisabled={blockSetLight} />
        {!blockSetLight && <LightColour {...control} />}
        <PlayOption {...control} />
        <LightLevel {...control} field="value" isDisabled={blockSetLight} />
        {!blockSetLight && <Dazzle {...control} />}
        <CaptureRoute light={light} />
        {blockSetLight && <p className="light-line">{res.text.键盘已关闭灯光请打开灯光后重新切换灯效()}</p>}
      </div>
      <wq.View x={10} y={170} w={871} h={288}>
        <DevicePicture device={device} glow={menu.isRgb && !blockSetLight && !light?.dazzle ? light?.rgb : undefined} />
      </wq.View>
    </section>
  )
})
