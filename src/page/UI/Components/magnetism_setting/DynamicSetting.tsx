import { compareStructural } from 'mobx'
import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { ConfigValue } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { getMagnetismMode } from '../../utils/magnetism.ts'
import { defaultValue } from '../keysetting/assignment.ts'
import { BindingDialog } from './BindingDialog.tsx'
import { DKSSetting } from './DKSSetting.tsx'
import { HoldOrClick } from './HoldOrClick.tsx'
import type { KeyEdit, SelectedKey } from './MagnetismSetting.tsx'
import { ToggleSwitch } from './ToggleSwitch.tsx'
import { type DynamicKind, dynamicSetting, isDynamic, ownSetting, slotsOf } from './triggers.ts'

interface DynamicSettingProps {
  kind: DynamicKind
  selected: SelectedKey | undefined
  /** Present while a key is selected. */
  edit: KeyEdit | undefined
  setEdit: (edit: KeyEdit) => void
  confirm: () => void
  reset: () => void
}

/** Absent fields count like empty ones. */
const isSame = (a: unknown, b: unknown): boolean =>
  compareStructural(JSON.parse(JSON.stringify(a ?? null)), JSON.parse(JSON.stringify(b ?? null)))

const panels = { DKS: DKSSetting, MT: HoldOrClick, TGL: ToggleSwitch }

/** Gives the selected key several functions, one for each way of pressing it. */
export const DynamicSetting = observer(({ kind, selected, edit, setEdit, confirm, reset }: DynamicSettingProps) => {
  const { deviceStore, isKeyStore } = useStore()
  const { currentProfile, devConfigList } = deviceStore
  const [slot, setSlot] = useState<number>()
  const Panel = panels[kind]

  const layer = devConfigList[currentProfile]
  const stored = selected && {
    slots: slotsOf(devConfigList, currentProfile, selected.key),
    setting: ownSetting(layer, selected.key),
  }
  const isChanged = edit?.setting?.mode === 'normal' && !isSame(edit, stored)
  const canReset =
    selected !== undefined &&
    (isDynamic(stored?.setting) ||
      stored?.slots[0]?.config !== undefined ||
      getMagnetismMode(currentProfile, selected.key.original, selected.key.index) !== undefined)

  const bindSlot = (config: ConfigValue | undefined) => {
    if (!selected || !edit || slot === undefined) return
    const { key } = selected
    // A function taken away leaves the key itself, which has to be written like any other.
    const slots = edit.slots.with(slot, { config: config ?? defaultValue(key), value: edit.slots[slot]?.value ?? 0 })
    setEdit({ slots, setting: config ? dynamicSetting(kind, key, edit.setting, slots) : edit.setting })
  }
  const close = () => {
    isKeyStore.setIsOpen2(false)
    setSlot(undefined)
  }

  return (
    <div className="dynamic">
      <Panel
        // What is open in a panel closes with another key.
        key={`${selected?.key.original} ${selected?.key.index}`}
        selected={selected}
        edit={edit}
        current={slot}
        bind={(to) => {
          if (!selected) return
          setSlot(to)
          isKeyStore.setIsOpen2(true)
        }}
        change={setEdit}
      />
      <div className="dynamic-actions">
        <wq.Button
          relative
          w={120}
          h={30}
          mode="StrokeSetting"
          text={res.text.恢复默认()}
          isDisabled={!canReset}
          clickHandle={reset}
        />
        <wq.Button
          relative
          w={120}
          h={30}
          mode={isChanged ? 'KeyTip' : 'KeyTipDisable'}
          text={res.text.确定()}
          isDisabled={!isChanged}
          clickHandle={confirm}
        />
      </div>
      {isKeyStore.keyIsOpen2 && selected && slot !== undefined && (
        <BindingDialog selected={selected} oldValue={edit?.slots[slot]?.config} bind={bindSlot} closeHandle={close} />
      )}
    </div>
  )
})
