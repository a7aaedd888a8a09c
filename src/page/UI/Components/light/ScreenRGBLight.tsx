import { observer } from 'mobx-react-lite'
import type { LightSetting } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { effectOf, firstSetting, type LightMenu, noMenu } from './effects.ts'
import { Field, LightPanel } from './LightPanel.tsx'

/** The colours and the direction of a screen's effects can't be chosen: they keep those of the first use. */
const rangesOf = ({ isFormal, types }: LightMenu): LightMenu => ({
  isFormal,
  isRgb: false,
  types: types.map(({ options, rgb, dazzle, ...item }) => item),
})

/** What a keyboard's colour screen plays. */
export const ScreenRGBLight = observer(() => {
  const { deviceStore, otherStore } = useStore()
  const menu = deviceStore.currentDev?.deviceType.otherSetting?.screenLight?.light ?? noMenu
  const light = otherStore.currentOther.screenLight ?? { type: 'LightOff' }
  const { 静止, 右移, 左移, 原图, 流光, 霓虹, 呼吸 } = res.text

  const setLight = (chosen: LightSetting) => {
    const item = effectOf(menu, chosen)
    void deviceStore.setOledEffect({ ...(item && firstSetting(item)), ...chosen })
  }
  const choice = (label: string, modes: string[], current: number, set: (place: number) => void) => (
    <Field label={label} kind="choice">
      <wq.ComboBox
        relative
        w={170}
        h={30}
        label={label}
        modes={modes}
        selectedValue={modes[current] ?? ''}
        onChange={(place) => {
          set(place)
          const { directionMove: option, lightMove } = otherStore
          void deviceStore.setOLEDGIFOption({ name: modes[place] ?? '', option, light: lightMove })
        }}
      />
    </Field>
  )
  return (
    <section data-view="ScreenRGBLight">
      <LightPanel title={res.text.屏幕模式()} light={light} menu={rangesOf(menu)} setLight={setLight}>
        {light.type === 'USER' && (
          <>
            {choice('Options', [静止(), 右移(), 左移()], otherStore.directionMove, otherStore.setDirectionMove)}
            {choice('Options2', [原图(), 流光(), 霓虹(), 呼吸()], otherStore.lightMove, otherStore.setLightMove)}
          </>
        )}
      </LightPanel>
    </section>
  )
})
