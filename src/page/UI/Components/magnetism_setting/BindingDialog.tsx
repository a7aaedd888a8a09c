import { useState } from 'react'
import type { ConfigValue, MacroRecord } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { type Combination, combinationOf, isEmpty, packed } from '../keysetting/assignment.ts'
import { KeyCombination } from '../keysetting/KeyCombination.tsx'
import { KeySettingFrame } from '../keysetting/KeySettingFrame.tsx'
import { MacroEdit } from '../keysetting/MacroEdit.tsx'
import type { SelectedKey } from './panel.ts'

interface BindingDialogProps {
  selected: SelectedKey
  /** The slot's function so far. */
  oldValue: ConfigValue | undefined
  /** Gets the new function; nothing when the user took it away. */
  bind: (config: ConfigValue | undefined) => void
  closeHandle: () => void
}

const tabs = ['组合键', '宏'] as const

/** Chooses what one trigger slot of a key does. The page writes it later. */
export function BindingDialog({ selected: { key, name }, oldValue, bind, closeHandle }: BindingDialogProps) {
  const [tab, setTab] = useState(oldValue?.type === 'ConfigMacro' ? 1 : 0)
  /** Absent until the user changes it. */
  const [combination, setCombination] = useState<Combination>()
  const [macro, setMacro] = useState<MacroRecord>()

  const confirm = () => {
    if (tab === 0 && combination) bind(isEmpty(combination) ? undefined : packed(combination, key))
    if (tab === 1 && macro) bind({ ...macro.value, ...key })
    if (tab === 0 || macro) closeHandle()
  }
  return (
    <KeySettingFrame view="BindingDialog" title={name} tabs={tabs} tab={tab} setTab={setTab} close={closeHandle}>
      <wq.View x={40} y={112} w={400} h={206}>
        {tab === 0 ? (
          <KeyCombination combination={combination ?? combinationOf(oldValue)} setCombination={setCombination} />
        ) : (
          <MacroEdit macro={macro} setMacro={setMacro} />
        )}
      </wq.View>
      <wq.Button x={250} y={374} w={190} h={36} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
    </KeySettingFrame>
  )
}
