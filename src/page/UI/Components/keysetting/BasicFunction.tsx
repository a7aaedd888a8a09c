import type { ConfigFunction } from '../../../../contract/profile.ts'
import { ChoiceList } from './ChoiceList.tsx'
import { basicFunctionLabel, basicFunName, isBasicFunction } from './functions.ts'
import { useKeyCapture } from './useKeyCapture.ts'

/** A function by its stored name; `value` are the bytes of one that carries more than its name. */
export type FunctionChoice = Pick<ConfigFunction, 'key' | 'value'>

interface BasicFunctionProps {
  basic: FunctionChoice | undefined
  setBasic: (choice: FunctionChoice | undefined) => void
  forBidden: boolean
}

const RAPID_FIRE = '火力'

export function BasicFunction({ basic, setBasic, forBidden }: BasicFunctionProps) {
  // Rapid fire repeats a key, which the user presses to change it.
  useKeyCapture(basic?.key === RAPID_FIRE, (hid) => {
    const [, , interval = 0, count = 0] = basic?.value ?? []
    setBasic({ key: RAPID_FIRE, value: [11, hid, interval, count] })
  })
  return (
    <ChoiceList
      items={basicFunName}
      labelOf={basicFunctionLabel}
      chosen={basic && !forBidden && isBasicFunction(basic.key) ? basic.key : undefined}
      choose={(key) => setBasic(key && { key })}
    />
  )
}
