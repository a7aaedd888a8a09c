import type { HidCode } from '../../../catalogue/keyValue.ts'
import type { MagnetismMode } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { isKey } from '../../store/deviceStore/keyAssignments.ts'
import { storeRegistry } from '../../store/registry.ts'

/** The switch setting that holds for a key in a layer: its own, or that of all keys. */
export function getMagnetismMode(layer: number, hid: HidCode, index?: number): MagnetismMode | undefined {
  const modes = storeRegistry.deviceStore.devConfigList[layer]?.magnetismModes
  return (
    modes?.find(isKey({ original: hid, index })) ??
    modes?.find(({ mode, option, all }) => mode === 'normal' && option === 'normal' && all)
  )
}

const dynamic = { dks: '动态键程', mt: '按住单击', tgl_hold: '切换开关', tgl_dots: '切换开关' } as const

/** The function of a key that answers to its travel; empty for an ordinary one. */
export function magnetismToName({ mode, option }: MagnetismMode): string {
  if (mode !== 'normal' || !option || !Object.hasOwn(dynamic, option)) return ''
  return res.text[dynamic[option as keyof typeof dynamic]]()
}
