/*
 * Draws the panel for a key that switches its function on and off: a choice between two ways of
 * playing it, and the single slot that holds the function.
 */
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import type { PanelProps } from './panel.ts'
import { SlotButton } from './SlotButton.tsx'

/**
 * Must stand in the same order as names below, since the box works by position: place 1 is stored
 * as tgl_dots and shown as the second name.
 */
const variants = ['tgl_hold', 'tgl_dots'] as const

/** A click on the key starts its function, the next one ends it. */
export function ToggleSwitch(props: PanelProps) {
  const { selected, edit, change } = props
  const names = [res.text.长按(), res.text.连点()]
  return (
    <div className="dynamic-panel">
      <h2>
        {res.text.单击按键可切换开启或关闭持续触发按住按键则为正常触发行为点击设置您想要触发的按键即可绑定切换开关键()}
      </h2>
      <p>{res.text.单击按键有两种播放方式开启长按则按键持续触发开启连发则按键连续触发()}</p>
      <div className="slot-row">
        <wq.ComboBox
          relative
          w={180}
          h={32}
          label={res.text.切换开关()}
          modes={names}
          selectedValue={names[variants.indexOf(edit.toggle)] ?? ''}
          isDisabled={!selected}
          onChange={(place) => change({ toggle: variants[place] })}
        />
        <SlotButton {...props} slot={0} />
      </div>
    </div>
  )
}
