/*
 * Draws a button for one slot, named after the function bound there and highlighted while that
 * slot is the current one.
 */
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { bindingName, type PanelProps } from './panel.ts'

interface SlotButtonProps extends PanelProps {
  /**
   * Zero-based place in edit.functions, and the value handed to bind on a click.
   */
  slot: number
  heading?: string
}

/** Shows what a trigger slot does; a click binds it anew. */
export const SlotButton = ({ selected, edit, current, bind, slot, heading }: SlotButtonProps) => (
  <div className="slot">
    {heading}
    <wq.ButtonELL
      relative
      w={240}
      h={32}
      mode={slot === current ? 'KeyTip' : 'StrokeSetting'}
      text={selected ? bindingName(edit.functions[slot], selected) : res.text.未选择按键()}
      isDisabled={!selected}
      clickHandle={() => bind(slot)}
    />
  </div>
)
