import { observer } from 'mobx-react-lite'
import { isScreen, isShared } from '../../../store/deviceStore/lightEffects.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { CaptureRoute } from './CaptureRoute.tsx'
import { EffectChoice } from './EffectChoice.tsx'
import { noMenu } from './effects.ts'
import { Dazzle, LightColour } from './LightColour.tsx'
import { LightLevel } from './LightLevel.tsx'

/** The colour that the strip takes from the screen. */
const ScreenColour = observer(() => {
  const [red = 0, green = 0, blue = 0, alpha = 0] = useStore().screenStore.screenDataArray
  return <span className="screen-colour" style={{ background: `rgb(${red} ${green} ${blue} / ${alpha / 255})` }} />
})

/** The light strip of a keyboard. An effect that it shares with the keys is chosen there. */
export const LEDRGBLight = observer(() => {
  const { blockSetLight, currentConfig, currentDev, setSLEDParam } = useStore().deviceStore
  if (!currentDev) return null
  const { deviceType } = currentDev
  const light = currentConfig.logoLight
  const control = { light, menu: deviceType.logoLayout?.light ?? noMenu, setLight: setSLEDParam }
  return (
    <section data-view="LEDRGBLight">
      <div className="light-panel">
        <EffectChoice {...control} isDisabled={isShared(light)} />
        <LightLevel {...control} field="speed" isDisabled={blockSetLight} />
        {isScreen(light) ? <ScreenColour /> : <LightColour {...control} />}
        <LightLevel {...control} field="value" isDisabled={blockSetLight} />
        <Dazzle {...control} />
        {light?.type === 'LightMusicFollow2' && <CaptureRoute light={light} />}
      </div>
      <wq.View x={10} y={170} w={871} h={288}>
        <DevicePicture device={deviceType} />
      </wq.View>
    </section>
  )
})
