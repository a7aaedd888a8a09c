import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { ConfigValue, MacroRecord } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { type Combination, combinationOf } from '../keysetting/assignment.ts'
import { KeyCombination } from '../keysetting/KeyCombination.tsx'
import { KeySettingFrame } from '../keysetting/KeySettingFrame.tsx'
import { MacroEdit } from '../keysetting/MacroEdit.tsx'
import type { SelectedKey } from './MagnetismSetting.tsx'
import { boundCombination } from './triggers.ts'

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
export const BindingDialog = observer(({ selected, oldValue, bind, closeHandle }: BindingDialogProps) => {
  const { macroStore } = useStore()
  const [tab, setTab] = useState(oldValue?.type === 'ConfigMacro' ? 1 : 0)
  const [combination, setCombination] = useState<Combination>(() => combinationOf(oldValue))
  const [macro, setMacro] = useState<MacroRecord>()
  useEffect(() => {
    void macroStore.refreshMacroList()
  }, [macroStore])

  const { key, name } = selected
  const close = () => {
    macroStore.stoptHook()
    closeHandle()
  }
  const confirm = () => {
    if (tab === 1 && !macro) return
    bind(tab === 0 ? boundCombination(combination, key) : macro && { ...macro.value, ...key })
    close()
  }
  return (
    <KeySettingFrame view="BindingDialog" title={name} tabs={tabs} tab={tab} setTab={setTab} close={close}>
      <wq.View x={40} y={112} w={400} h={206}>
        {tab === 0 ? (
          <KeyCombination Cvalue={combination} setCValue={setCombination} forBidden={false} />
        ) : (
          <MacroEdit setMacro={setMacro} forBidden={false} />
        )}
      </wq.View>
      <wq.Button x={250} y={374} w={190} h={36} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
    </KeySettingFrame>
  )
})
