import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { CaptureRoute } from './CaptureRoute.tsx'
import { EffectChoice } from './EffectChoice.tsx'
import { effectOf, noMenu } from './effects.ts'
import { ChoiceField } from './Field.tsx'
import { LightLevel } from './LightLevel.tsx'

/** How the screen plays the user's own picture. */
const PictureMotion = observer(() => {
  const { deviceStore, otherStore } = useStore()
  const { directionMove, setDirectionMove, lightMove, setLightMove } = otherStore
  const { 静止, 右移, 左移, 原图, 流光, 霓虹, 呼吸 } = res.text
  const motion = { option: directionMove, light: lightMove }
  const choice = (label: string, modes: string[], field: keyof typeof motion, set: (place: number) => void) => (
    <ChoiceField
      label={label}
      modes={modes}
      chosen={motion[field]}
      choose={async (place) => {
        if (await deviceStore.setOLEDGIFOption({ ...motion, [field]: place, name: modes[place] ?? '' })) set(place)
      }}
    />
  )
  return (
    <>
      {choice('Options', [静止(), 右移(), 左移()], 'option', setDirectionMove)}
      {choice('Options2', [原图(), 流光(), 霓虹(), 呼吸()], 'light', setLightMove)}
    </>
  )
})

/** What a keyboard's colour screen plays. */
export const ScreenRGBLight = observer(() => {
  const { deviceStore, otherStore } = useStore()
  const menu = deviceStore.currentDev?.deviceType.otherSetting?.screenLight?.light ?? noMenu
  const light = otherStore.currentOther.screenLight
  const item = effectOf(menu, light)
  const control = { light, menu, setLight: deviceStore.setOledEffect }
  return (
    <section data-view="ScreenRGBLight" className="light-panel">
      <EffectChoice {...control} isScreen />
      {item?.minSpeed !== undefined && <LightLevel {...control} field="speed" />}
      {item?.minValue !== undefined && <LightLevel {...control} field="value" />}
      {light?.type === 'USER' && <PictureMotion />}
      {light?.type === 'LightMusicFollow2' && <CaptureRoute light={light} />}
    </section>
  )
})
