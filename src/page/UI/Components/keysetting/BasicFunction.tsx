import type { ConfigFunction } from '../../../../contract/profile.ts'
import { ChoiceList } from './ChoiceList.tsx'
import { basicFunctionLabel, basicFunName } from './functions.ts'
import { KeyField } from './KeyField.tsx'

/** A function by its stored name; `value` are the bytes of one that carries more than its name. */
export type FunctionChoice = Pick<ConfigFunction, 'key' | 'value'>

interface BasicFunctionProps {
  basic: FunctionChoice | undefined
  setBasic: (choice: FunctionChoice | undefined) => void
}

/** Repeats a key, which the user presses to change it. */
const RAPID_FIRE = '火力'

export function BasicFunction({ basic, setBasic }: BasicFunctionProps) {
  const [kind = 11, fired = 0, interval = 0, count = 0] = basic?.value ?? []
  return (
    <>
      {basic?.key === RAPID_FIRE && (
        <KeyField
          x={130}
          w={140}
          h={26}
          hid={fired}
          setKey={(hid) => setBasic({ key: RAPID_FIRE, value: [kind, hid, interval, count] })}
        />
      )}
      <ChoiceList<string>
        items={basicFunName}
        labelOf={basicFunctionLabel}
        chosen={basic?.key}
        choose={(key) => setBasic(key ? { key } : undefined)}
      />
    </>
  )
}
