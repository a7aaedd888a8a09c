import { compareStructural } from 'mobx'
import { observer } from 'mobx-react-lite'
import type { ConfigValue, KeyAddress, MagnetismMode } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { type DynamicKind, getMagnetismMode, ownSetting } from '../../utils/magnetism.ts'
import { useDraft } from '../../utils/useDraft.ts'
import { BindingDialog } from './BindingDialog.tsx'
import { DKSSetting } from './DKSSetting.tsx'
import { HoldOrClick } from './HoldOrClick.tsx'
import type { SelectedKey } from './panel.ts'
import { ToggleSwitch } from './ToggleSwitch.tsx'
import { dynamicSetting, editOf, type KeyEdit, resetFunctions, writtenFunctions } from './triggers.ts'

interface DynamicSettingProps {
  kind: DynamicKind
  selected: SelectedKey | undefined
}

const panels = { DKS: DKSSetting, MT: HoldOrClick, TGL: ToggleSwitch }

/** Gives the selected key several functions, one for each way of pressing it. */
export const DynamicSetting = observer(({ kind, selected }: DynamicSettingProps) => {
  const { deviceStore } = useStore()
  const { currentConfig, currentProfile, devConfigList } = deviceStore
  const [draft, setDraft] = useDraft<KeyEdit>(selected, currentConfig.localId)
  /** The keyboard may have taken the functions alone, and the edit then looks like what is stored. */
  const [wasRefused, setRefused] = useDraft<boolean>(draft)
  /** The slot whose dialog is open. */
  const [slot, setSlot] = useDraft<number>(selected)
  const Panel = panels[kind]

  const key = selected?.key
  const layer = devConfigList[currentProfile]
  const stored = editOf(devConfigList, currentProfile, key)
  const edit = draft ?? stored
  // A key becomes of the kind whose panel changed it last, and only that panel shows what would be written.
  const change = (to: Partial<KeyEdit>) => setDraft({ ...edit, kind, ...to })
  const isChanged = edit.kind === kind && (wasRefused || !compareStructural(edit, stored))
  const canReset = key && (stored.functions[0] || getMagnetismMode(layer, key))

  const write = async (key: KeyAddress, functions: KeyEdit['functions'], setting?: MagnetismMode) => {
    if (await deviceStore.setOldMagnetismMode(key, functions, setting)) setDraft(undefined)
    else if (draft) setRefused(true)
  }
  const confirm = () =>
    key &&
    write(
      key,
      writtenFunctions(kind, key, edit.functions, stored.functions),
      dynamicSetting(kind, key, edit, ownSetting(layer, key)),
    )
  /** Taking a function away makes no ordinary key a dynamic one. */
  const bind = (at: number, config: ConfigValue | undefined) =>
    change({ functions: edit.functions.with(at, config), kind: config ? kind : edit.kind })

  return (
    <div className="dynamic">
      <Panel {...{ selected, edit, change }} current={slot} bind={setSlot} />
      <div className="dynamic-actions">
        <wq.Button
          relative
          w={120}
          h={30}
          mode="StrokeSetting"
          text={res.text.恢复默认()}
          isDisabled={!canReset}
          clickHandle={() => key && write(key, resetFunctions(key))}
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
      {selected && slot !== undefined && (
        <BindingDialog
          selected={selected}
          oldValue={edit.functions[slot]}
          bind={(config) => bind(slot, config)}
          closeHandle={() => setSlot(undefined)}
        />
      )}
    </div>
  )
})
