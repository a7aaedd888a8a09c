import type { ConfigValue, KeyAddress } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { configToName } from '../keysetting/assignment.ts'
import type { KeyEdit } from './triggers.ts'

export interface SelectedKey {
  key: KeyAddress
  name: string
}

/** What the panel of each kind of trigger gets. */
export interface PanelProps {
  selected: SelectedKey | undefined
  edit: KeyEdit
  /** The slot that is being bound. */
  current: number | undefined
  /** Opens the dialog that binds a slot. */
  bind: (slot: number) => void
  change: (change: Partial<KeyEdit>) => void
}

/** What a slot does. Without a function the keyboard holds the key itself there. */
export function bindingName(config: ConfigValue | undefined, { name }: SelectedKey): string {
  if (!config) return name
  return config.type === 'forbidden' ? res.text.未设置功能() : configToName(config, false)
}
