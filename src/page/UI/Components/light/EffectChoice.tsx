import { observer } from 'mobx-react-lite'
import type { LightTypeItem } from '../../../../contract/device.ts'
import type { LightSetting } from '../../../../contract/profile.ts'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { isStreamed } from '../../../store/deviceStore/lightEffects.ts'
import { useStore } from '../../../store/store.ts'
import { effectName, firstSetting, type LightProps } from './effects.ts'
import { ChoiceField } from './Field.tsx'

interface EffectChoiceProps extends LightProps {
  /** How an effect starts that was never used. */
  start?: (effect: LightTypeItem) => LightSetting
  /** Of a keyboard's screen: the active effect can be sent again. */
  isScreen?: boolean
  isDisabled?: boolean
}

/** The effects of a light. Each comes back as it was when the user left it on this model. */
export const EffectChoice = observer((props: EffectChoiceProps) => {
  const { light, menu, setLight, start = firstSetting, isScreen, isDisabled } = props
  const { blockSetLight, currentDev, getLightLocal } = useStore().deviceStore
  if (!currentDev) return null

  const label = isScreen ? res.text.屏幕模式() : res.text.灯光模式()
  if (blockSetLight) return <ChoiceField label={label} modes={[res.text.关闭()]} chosen={0} choose={() => {}} />

  const nameOf = ({ type }: { type: string }) => effectName(type, menu, currentDev.deviceType, startInfo().platform)
  const choose = (place: number) => {
    const item = menu.types[place]
    if (item) void setLight(getLightLocal(item.type) ?? start(item))
  }
  return (
    <ChoiceField
      label={label}
      modes={menu.types.map(nameOf)}
      chosen={light ? nameOf(light) : ''}
      choose={choose}
      // An effect whose capture has ended starts again this way.
      repeats={isScreen || isStreamed(light)}
      isDisabled={isDisabled}
    />
  )
})
