import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import { isIn } from '../../../../catalogue/supportDev.ts'
import type { ConfigValue, KeyAddress, MacroRecord, MouseKey } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { getMagnetismMode, magnetismToName, ownSetting } from '../../utils/magnetism.ts'
import { useDraft } from '../../utils/useDraft.ts'
import { spokenLegend } from '../keyPath/legend.ts'
import {
  addressOf,
  type Combination,
  combinationOf,
  combine,
  configToName,
  defaultValue,
  getPageIndex,
  isEmpty,
  tabs,
} from './assignment.ts'
import { BasicFunction, type FunctionChoice } from './BasicFunction.tsx'
import { ChoiceList } from './ChoiceList.tsx'
import { basicFunctionLabel, mouseButtons, mouseChoiceLabel } from './functions.ts'
import { KeyCombination } from './KeyCombination.tsx'
import { KeySettingFrame } from './KeySettingFrame.tsx'
import { MacroEdit } from './MacroEdit.tsx'

interface KeySettingProps {
  /** The key or mouse button that was clicked. */
  entry: KeyLayoutEntry
  title: string
  closeHandle: () => void
}

/** What is chosen on each tab. The selected tab's choice counts, unless the key is disabled. */
interface Choices {
  isDisabled: boolean
  combination: Combination
  macro?: MacroRecord
  basic?: FunctionChoice
  button?: MouseKey
}

const choicesOf = (config: ConfigValue | undefined): Choices => ({
  isDisabled: config?.type === 'forbidden',
  combination: combinationOf(config),
  basic: config?.type === 'ConfigFunction' ? { key: config.key, value: config.value } : undefined,
  button: config?.type === 'ConfigChangeToMouseBtn' ? config.key : undefined,
})

type Tab = ReturnType<typeof tabs>[number] | undefined

/** Nothing when nothing is chosen on the tab. */
function chosenValue(choices: Choices, tab: Tab, key: KeyAddress): ConfigValue | 'refused' | undefined {
  const { isDisabled, combination, macro, basic, button } = choices
  if (isDisabled) return { ...key, type: 'forbidden' }
  if (tab === '组合键' && !isEmpty(combination)) return combine(combination, key) ?? 'refused'
  if (tab === '宏' && macro) return { ...macro.value, ...key }
  if (tab === '基本功能' && basic) return { ...key, type: 'ConfigFunction', ...basic }
  if (tab === '鼠标' && button) return { ...key, type: 'ConfigChangeToMouseBtn', key: button }
  return undefined
}

/** These lines take one key at a time; the others get the whole layer. */
const SINGLE_KEY_LISTS = ['supportQV500Dev', 'supportMouseDev', 'supportZU3016VDev'] as const

/** The dialog that gives one key, or one mouse button, another function. */
export const KeySetting = observer(({ entry, title, closeHandle }: KeySettingProps) => {
  const { deviceStore, toastStore } = useStore()
  const { currentConfig, currentDev, currentProfile, isFnMode, devConfigList } = deviceStore
  const key = addressOf(entry)
  const oldValue = currentConfig.value.find(isKey(key))
  /** Where the key's switch settings are; the Fn layer has none. */
  const layer = isFnMode ? undefined : devConfigList[currentProfile]

  const [place, setPlace] = useState(() => getPageIndex(oldValue))
  const [draft, setDraft] = useDraft<Choices>(currentProfile)
  const tab = tabs()[place]
  const choices = draft ?? choicesOf(oldValue)
  const shown = choices.isDisabled ? choicesOf(undefined) : choices
  const choose = (choice: Partial<Choices>) => setDraft({ ...shown, ...choice })

  const write = (value: ConfigValue) => {
    const isSingle = SINGLE_KEY_LISTS.some((list) => isIn(list, currentDev?.deviceType.id ?? 0))
    return isSingle ? deviceStore.setKeyConfigSimple(value) : deviceStore.setKeyConfig(value)
  }

  const confirm = () => {
    const isEnabledAgain = oldValue?.type === 'forbidden'
    const value = chosenValue(choices, tab, key) ?? (isEnabledAgain ? defaultValue(key) : undefined)
    if (value === 'refused') toastStore.setErr(res.text.同组合键())
    else if (value && draft) void write(value)
    closeHandle()
  }

  const reset = () => {
    if (ownSetting(layer, key)?.option === 'dks') void deviceStore.setOldMagnetismMode(key, [defaultValue(key)])
    else void write(defaultValue(key))
    closeHandle()
  }

  /** What the key does now, in the words of the selected tab. */
  const heading = (): string => {
    if (tab === '基本功能' && oldValue?.type === 'ConfigFunction') return basicFunctionLabel(oldValue.key)
    if (tab === '鼠标' && oldValue?.type === 'ConfigChangeToMouseBtn') return mouseChoiceLabel(oldValue.key)
    const setting = getMagnetismMode(layer, key)
    if (tab !== '组合键' || !(setting || oldValue?.type === 'combo')) return ''
    return (setting && magnetismToName(setting)) || (oldValue ? configToName(oldValue, isFnMode) : spokenLegend(title))
  }

  return (
    <KeySettingFrame view="KeySetting" title={title} tabs={tabs()} tab={place} setTab={setPlace} close={closeHandle}>
      <wq.View x={40} y={112} w={400} h={206}>
        <wq.TextEll x={0} y={0} h={20} type="已修改的按键值" text={heading()} />
        {tab === '组合键' && (
          <KeyCombination combination={shown.combination} setCombination={(combination) => choose({ combination })} />
        )}
        {tab === '宏' && (
          <MacroEdit macro={shown.macro} setMacro={(macro) => choose({ macro })} isTurn={entry.knob && !entry.btn} />
        )}
        {tab === '基本功能' && <BasicFunction basic={shown.basic} setBasic={(basic) => choose({ basic })} />}
        {tab === '鼠标' && (
          <ChoiceList<MouseKey>
            items={mouseButtons}
            labelOf={mouseChoiceLabel}
            chosen={shown.button}
            choose={(button) => choose({ button })}
          />
        )}
      </wq.View>
      <wq.CheckBox
        x={40}
        y={334}
        w={300}
        h={20}
        text={isFnMode ? res.text.未设置功能() : res.text.禁用按键()}
        checkState={choices.isDisabled}
        clickHandle={() => setDraft({ ...choices, isDisabled: !choices.isDisabled })}
      />
      <wq.Button x={40} y={374} w={190} h={36} mode="Border" text={res.text.恢复默认()} clickHandle={reset} />
      <wq.Button x={250} y={374} w={190} h={36} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
    </KeySettingFrame>
  )
})
