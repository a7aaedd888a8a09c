import { observer } from 'mobx-react-lite'
import type { LightTypeItem } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { ColorPicker } from './ColorPicker.tsx'
import { EffectChoice } from './EffectChoice.tsx'
import { effectOf, firstSetting, noMenu } from './effects.ts'
import { Dazzle } from './LightColour.tsx'
import { LightLevel } from './LightLevel.tsx'

/** A mouse starts an effect at half brightness and in one colour. */
function startOfMouse({ dazzle, ...item }: LightTypeItem) {
  const setting = firstSetting(item)
  return setting.value === undefined ? setting : { ...setting, value: (setting.value - (item.minValue ?? 0)) / 2 }
}

/** The lighting of a mouse. */
export const WheelLight = observer(() => {
  const { currentDev, currentConfig, setLightSetting } = useStore().deviceStore
  if (!currentDev) return null
  const { deviceType } = currentDev
  const { light } = currentConfig
  const menu = deviceType.layout?.light ?? noMenu
  const item = effectOf(menu, light)
  const control = { light, menu, setLight: setLightSetting }
  return (
    <section data-view="WheelLight">
      <div className="light-panel">
        <EffectChoice {...control} start={startOfMouse} />
        {item?.minValue !== undefined && <LightLevel {...control} field="value" />}
        {item?.minSpeed !== undefined && <LightLevel {...control} field="speed" />}
        {menu.isRgb && item?.rgb && light?.rgb !== undefined && (
          <div className="mouse-colour">
            <p>{res.text.请选择在使用呼吸模式和灯光常亮模式时要使用的颜色()}</p>
            <Dazzle {...control} />
            <ColorPicker color={light.rgb} setColor={(rgb) => setLightSetting({ ...light, rgb })} />
          </div>
        )}
      </div>
      <wq.View x={612} y={52} w={186} h={366}>
        <DevicePicture device={deviceType} />
      </wq.View>
    </section>
  )
})
