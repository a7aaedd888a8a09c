import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { res } from '../../../res/index.ts'
import { isScreen, optionLabels } from '../../../store/deviceStore/lightEffects.ts'
import { useStore } from '../../../store/store.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { effectOf, type LightProps } from './effects.ts'
import { ChoiceField } from './Field.tsx'

/** Changing the display takes the sampling this long. */
const SCREEN_CHANGE = 2000

/** Which display gives the light its colours. */
const ScreenChoice = observer(() => {
  const { screenStore, toastStore } = useStore()
  useEffect(() => {
    void screenStore.getScreenArr()
  }, [screenStore])
  const choose = async (place: number) => {
    toastStore.setState('busy', 'screen')
    await sleep(SCREEN_CHANGE)
    void screenStore.setScreenIndex(place)
    toastStore.setState('idle', 'screen')
  }
  return (
    <ChoiceField
      label={res.text.播放方式()}
      modes={screenStore.screenArr}
      chosen={screenStore.screenIndex}
      choose={choose}
    />
  )
})

/** How an effect plays: its direction, its picture, or the display that it follows. */
export const PlayOption = observer(({ light, menu, setLight }: LightProps) => {
  const { blockSetLight } = useStore().deviceStore
  if (isScreen(light) && !blockSetLight) return <ScreenChoice />
  const options = (!blockSetLight && effectOf(menu, light)?.options) || []
  return (
    <ChoiceField
      label={res.text.播放方式()}
      modes={options.map((option) => optionLabels()[option] ?? option)}
      chosen={options.indexOf(light?.option ?? '')}
      choose={(place) => light && setLight({ ...light, option: options[place] })}
      isDisabled={options.length === 0}
    />
  )
})
