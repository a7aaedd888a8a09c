/*
 * Draws the panel for a key that does one thing when held and another when tapped: two slot
 * buttons and a slider for the time between them. All values come from the edit in the props and
 * go back through change or bind.
 */
import { res } from '../../../res/index.ts'
import { HorizontalSlider } from '../../utils/HorizontalSlider.tsx'
import type { PanelProps } from './panel.ts'
import { SlotButton } from './SlotButton.tsx'

/** One function while the key is held, another when it is tapped. */
export function HoldOrClick(props: PanelProps) {
  // Slot 0 is the held function and slot 1 the tapped one. holdTime counts steps of 10 ms, so 20
  // reads 200ms.
  const { selected, edit, change } = props
  return (
    <div className="dynamic-panel">
      <h2>{res.text.单个按键实现2种功能按住按键为一种单击按键为另一种()}</h2>
      <p>{res.text.按住按键则按键持续触发单击按键则为正常触发行为()}</p>
      <div className="slot-row">
        <SlotButton {...props} slot={0} heading={res.text.按住()} />
        <SlotButton {...props} slot={1} heading={res.text.单击()} />
      </div>
      <p title={res.text.调整触发按住键所需的时间默认为200ms()}>{res.text.调整按键时间()}</p>
      <HorizontalSlider
        label={res.text.按键时间()}
        min={1}
        max={100}
        step={1}
        value={edit.holdTime}
        sliderW={170}
        isDisabled={!selected}
        minTip={res.text.按键时间()}
        showValue={(shown) => `${shown * 10}ms`}
        setValue={(holdTime) => change({ holdTime })}
      />
    </div>
  )
}
