import type { MouseKey } from '../../../../contract/profile.ts'
import { ChoiceList } from './ChoiceList.tsx'
import { mouseButtonLabel, mouseButtons } from './functions.ts'

interface MouseClickComProps {
  cMouse: MouseKey | 0 | undefined
  setcMouse: (button: MouseKey | 0) => void
  forBidden: boolean
}

export const MouseClickCom = ({ cMouse, setcMouse, forBidden }: MouseClickComProps) => (
  <ChoiceList<MouseKey>
    items={mouseButtons}
    labelOf={mouseButtonLabel}
    chosen={forBidden ? undefined : cMouse || undefined}
    choose={(button) => setcMouse(button ?? 0)}
  />
)
