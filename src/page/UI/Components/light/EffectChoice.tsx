import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import type { LightTypeItem } from '../../../../contract/device.ts'
import type { LightSetting } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { DeviceStore } from '../../../store/deviceStore/deviceStore.ts'
import { useStore } from '../../../store/store.ts'
import { effectNames, firstSetting, type LightProps } from './effects.ts'
import { ChoiceField } from './Field.tsx'

interface EffectChoiceProps extends LightProps {
  title?: string
  /** How an effect starts that was never used. */
  start?: (effect: LightTypeItem) => LightSetting
  isDisabled?: boolean
}

/** The effects of a light. Each comes back as it was last used on the device. */
export const EffectChoice = observer((props: EffectChoiceProps) => {
  const { title, light, menu, setLight, start = firstSetting, isDisabled } = props
  const { deviceStore } = useStore()
  useEffect(() => {
    if (light) deviceStore.setLightLocal(light)
  }, [deviceStore, light])

  const label = title ?? res.text.灯光模式()
  if (deviceStore.blockSetLight)
    return <ChoiceField label={label} modes={[res.text.关闭()]} chosen={0} choose={() => {}} />

  if (menu.isFormal) deviceStore.setFormalLightName()
  const choose = (place: number) => {
    const item = menu.types[place]
    if (item && item.type !== light?.type) setLight(deviceStore.getLightLocal(item.type) ?? start(item))
  }
  return (
    <ChoiceField
      label={label}
      modes={effectNames(menu, DeviceStore.lightNameMap, deviceStore.currentDev?.deviceType.id ?? 0)}
      chosen={menu.types.findIndex(({ type }) => type === light?.type)}
      choose={choose}
      isDisabled={isDisabled}
    />
  )
})
