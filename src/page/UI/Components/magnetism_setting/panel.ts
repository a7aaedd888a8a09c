import type { ConfigValue } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { configToName } from '../keysetting/assignment.ts'
import type { KeyEdit, SelectedKey } from './MagnetismSetting.tsx'

/** What the panel of each kind of trigger gets. */
export interface PanelProps {
  selected: SelectedKey | undefined
  edit: KeyEdit | undefined
  /** The slot that is being bound. */
  current: number | undefined
  /** Opens the dialog that binds a slot. */
  bind: (slot: number) => void
  /** Takes over a changed edit. */
  change: (edit: KeyEdit) => void
}

/** The name of a slot's function. */
export const bindingName = (config: ConfigValue | undefined): string =>
  !config || config.type === 'forbidden' ? res.text.未设置功能() : configToName(config, false)
