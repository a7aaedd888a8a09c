import { useState } from 'react'
import type { HidCode } from '../../../../catalogue/keyValue.ts'
import type { Modifier } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { getKeyboardList, macChange } from '../../../res/映射.ts'
import { wq } from '../../../wq/index.ts'
import { OutsideAlerter } from '../../../wq/outsideAlerter.tsx'
import { printOnBoard } from '../keyPath/nameOfKey.ts'
import type { Combination } from './assignment.ts'
import { KeyField } from './KeyField.tsx'

const modifiers = [
  ['ctrl', 'Ctrl'],
  ['alt', 'Alt'],
  ['shift', 'Shift'],
  ['win', 'Win'],
] as const satisfies [Modifier, string][]

function toggled({ hid, specialKey1, specialKey2 }: Combination, name: Modifier): Combination {
  if (specialKey1 === name) return { hid, specialKey1: 'none', specialKey2 }
  if (specialKey2 === name) return { hid, specialKey1, specialKey2: 'none' }
  return specialKey1 === 'none' ? { hid, specialKey1: name, specialKey2 } : { hid, specialKey1, specialKey2: name }
}

const KeyList = ({ hid, choose }: { hid: HidCode; choose: (hid: HidCode) => void }) => (
  <ul className="key-list scroll-y" aria-label={res.text.选择按键()}>
    {getKeyboardList().map(({ value, hidCode }) => (
      <li key={value}>
        <wq.CheckBox
          relative
          text={macChange(printOnBoard(hidCode) ?? value.replaceAll('\n', ' '))}
          checkState={hidCode === hid}
          clickHandle={() => choose(hidCode === hid ? 0 : hidCode)}
        />
      </li>
    ))}
  </ul>
)

interface KeyCombinationProps {
  combination: Combination
  setCombination: (combination: Combination) => void
}

/** Up to two modifiers and a key, picked from a list or pressed on the keyboard. */
export const KeyCombination = ({ combination, setCombination }: KeyCombinationProps) => {
  const [listOpen, setListOpen] = useState(false)
  const setKey = (hid: HidCode) => setCombination({ ...combination, hid })

  return (
    <>
      {modifiers.map(([name, text], place) => (
        <wq.CheckBox
          key={name}
          x={48}
          y={48 + place * 32}
          w={90}
          h={20}
          text={macChange(text)}
          checkState={[combination.specialKey1, combination.specialKey2].includes(name)}
          clickHandle={() => setCombination(toggled(combination, name))}
        />
      ))}
      <wq.Text x={140} y={90} w={30} h={24} type="组合键" text="+" style={{ fontSize: 20 }} />
      <KeyField x={186} y={88} w={140} h={32} hid={combination.hid} setKey={setKey} />
      <OutsideAlerter style={{ display: 'contents' }} clickOutsideHandle={() => setListOpen(false)}>
        <wq.Button
          x={336}
          y={90}
          w={28}
          h={28}
          label={res.text.选择按键()}
          img={{ src: res.img.keyboard_kc }}
          isHighlight={listOpen}
          clickHandle={() => setListOpen(!listOpen)}
        />
        {listOpen && <KeyList hid={combination.hid} choose={setKey} />}
      </OutsideAlerter>
    </>
  )
}
