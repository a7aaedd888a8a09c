import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import { isIn } from '../../../../catalogue/supportDev.ts'
import type { ConfigValue, KeyAddress, MacroRecord, MouseKey } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { getMagnetismMode, magnetismToName } from '../../utils/magnetism.ts'
import { spokenLegend } from '../keyPath/legend.ts'
import {
  type Combination,
  combinationOf,
  combine,
  configToName,
  defaultValue,
  getPageIndex,
  magnetismToMark,
  tabs,
} from './assignment.ts'
import { BasicFunction, type FunctionChoice } from './BasicFunction.tsx'
import { basicFunctionLabel, mouseButtonLabel } from './functions.ts'
import { KeyCombination } from './KeyCombination.tsx'
import { KeySettingFrame } from './KeySettingFrame.tsx'
import { MacroEdit } from './MacroEdit.tsx'
import { MouseClickCom } from './MouseClickCom.tsx'

interface KeySettingProps {
  /** The key's value in the default matrix, or the mouse button. */
  keyHidCode: number
  title: string
  /** What the key does now in the layer being edited; absent while it is itself. */
  oldValue: ConfigValue | undefined
  index?: number
  /** The clicked key of a keyboard. */
  currentSelectKey?: { hid: number; index?: number; name: string }
  closeHandle: () => void
}

/** These lines take one key at a time; the others get the whole layer. */
const SINGLE_KEY_LISTS = ['supportQV500Dev', 'supportMouseDev', 'supportZU3016VDev'] as const

/** The dialog that gives one key, or one mouse button, another function. */
export const KeySetting = observer((props: KeySettingProps) => {
  const { keyHidCode, title, oldValue, index, currentSelectKey, closeHandle } = props
  const { deviceStore, macroStore, toastStore } = useStore()
  const { currentDev, currentProfile, isFnMode, devConfigList } = deviceStore

  const [tab, setTab] = useState(() => getPageIndex(oldValue))
  const [disabled, setDisabled] = useState(oldValue?.type === 'forbidden')
  const [cleared, setCleared] = useState(false)
  const [combination, setCombination] = useState(() => combinationOf(oldValue))
  const [macro, setMacro] = useState<MacroRecord>()
  const [basic, setBasic] = useState<FunctionChoice | undefined>(
    oldValue?.type === 'ConfigFunction' ? { key: oldValue.key, value: oldValue.value } : undefined,
  )
  const [button, setButton] = useState<MouseKey | 0 | undefined>(
    oldValue?.type === 'ConfigChangeToMouseBtn' ? oldValue.key : undefined,
  )

  useEffect(() => {
    void macroStore.refreshMacroList()
  }, [macroStore])

  const address: KeyAddress = index === undefined ? { original: keyHidCode } : { original: keyHidCode, index }
  const hasSwitches = currentDev?.deviceType.otherSetting?.magnetism && !isFnMode

  /** A choice in a panel takes the mark of a disabled key away. */
  const choosing =
    <T,>(set: (choice: T) => void) =>
    (choice: T) => {
      setDisabled(false)
      set(choice)
    }

  const write = (value: ConfigValue) => {
    const single = SINGLE_KEY_LISTS.some((list) => isIn(list, currentDev?.deviceType.id ?? 0))
    void (single ? deviceStore.setKeyConfigSimple(value) : deviceStore.setKeyConfig(value))
  }

  const close = () => {
    macroStore.stoptHook()
    closeHandle()
  }

  /** The value that the selected tab stands for; nothing when nothing is chosen there. */
  const chosenValue = (): ConfigValue | 'refused' | undefined => {
    if (disabled) return { ...address, type: 'forbidden' }
    switch (tabs()[tab]) {
      case '组合键': {
        const { hid, specialKey1, specialKey2 } = combination
        if (!hid && specialKey1 === 'none' && specialKey2 === 'none') return undefined
        return combine(combination, address) ?? 'refused'
      }
      case '宏': {
        const empty = { type: 'ConfigMacro', macroType: 'touch_repeat', repeatCount: 0, macro: [] } as const
        return macro && { ...(macro.value ?? { ...empty, macro: [] }), ...address }
      }
      case '基本功能':
        return basic && { ...address, type: 'ConfigFunction', ...basic }
      case '鼠标':
        return button ? { ...address, type: 'ConfigChangeToMouseBtn', key: button } : undefined
      default:
        return undefined
    }
  }

  const confirm = async () => {
    macroStore.stoptHook()
    const value = chosenValue()
    if (value === 'refused') toastStore.setErr(res.text.同组合键())
    else if (value) write(value)
    else {
      if (cleared) write(defaultValue(address))
      if (hasSwitches) await deviceStore.setMagnetismMode(undefined, keyHidCode, index)
    }
    closeHandle()
  }

  const reset = async () => {
    macroStore.stoptHook()
    write(defaultValue(address))
    const own = devConfigList[currentProfile]?.magnetismModes?.find(
      (mode) => mode.original === currentSelectKey?.hid && mode.index === currentSelectKey?.index,
    )
    if (hasSwitches && own) {
      const kept = own.mode === 'normal' && own.option === 'dks' ? undefined : own
      await deviceStore.setMagnetismMode(kept, keyHidCode, index)
    }
    closeHandle()
  }

  return (
    <KeySettingFrame view="KeySetting" title={title} tabs={tabs()} tab={tab} setTab={setTab} close={close}>
      <wq.View x={40} y={112} w={400} h={206}>
        <CurrentAssignment {...props} tab={tab} />
        {tabs()[tab] === '组合键' && (
          <KeyCombination Cvalue={combination} setCValue={choosing<Combination>(setCombination)} forBidden={disabled} />
        )}
        {tabs()[tab] === '宏' && <MacroEdit setMacro={choosing(setMacro)} forBidden={disabled} />}
        {tabs()[tab] === '基本功能' && (
          <BasicFunction basic={basic} setBasic={choosing(setBasic)} forBidden={disabled} />
        )}
        {tabs()[tab] === '鼠标' && (
          <MouseClickCom cMouse={button} setcMouse={choosing(setButton)} forBidden={disabled} />
        )}
      </wq.View>
      <wq.CheckBox
        x={40}
        y={334}
        w={300}
        h={20}
        text={isFnMode ? res.text.未设置功能() : res.text.禁用按键()}
        checkState={disabled}
        clickHandle={() => {
          macroStore.stoptHook()
          setCleared(disabled)
          setDisabled(!disabled)
        }}
      />
      <wq.Button x={40} y={374} w={190} h={36} mode="Border" text={res.text.恢复默认()} clickHandle={reset} />
      <wq.Button x={250} y={374} w={190} h={36} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
    </KeySettingFrame>
  )
})

/** What the key does now, in the words of the selected tab. */
const CurrentAssignment = observer(({ oldValue, currentSelectKey, tab }: KeySettingProps & { tab: number }) => {
  const { deviceStore, isKeyStore } = useStore()
  const { currentProfile, isFnMode } = deviceStore

  const combinationText = () => {
    if (!currentSelectKey) return ''
    const { hid, index, name } = currentSelectKey
    const mode = isFnMode ? undefined : getMagnetismMode(currentProfile, hid, index)
    if (oldValue?.type !== 'combo' && !mode) return ''
    if (isKeyStore.selectAllKey) return res.text.所有按键() + magnetismToMark(mode)
    return (mode && magnetismToName(mode)) || (oldValue ? configToName(oldValue, isFnMode) : spokenLegend(name))
  }
  const text = {
    组合键: combinationText,
    宏: () => '',
    基本功能: () => (oldValue?.type === 'ConfigFunction' ? basicFunctionLabel(oldValue.key) : ''),
    鼠标: () => (oldValue?.type === 'ConfigChangeToMouseBtn' ? mouseButtonLabel(oldValue.key) : ''),
  }[tabs()[tab] ?? '宏']()
  return <wq.TextEll x={0} y={0} h={20} type="已修改的按键值" text={text} />
})
