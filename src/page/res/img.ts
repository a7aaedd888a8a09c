const STATES = ['normal', 'hover', 'active'] as const

/** Pictures of buttons, one for each state. */
const BUTTONS = [
  'arrow_down_bottom',
  'arrow_down_top',
  'arrow_up_bottom',
  'arrow_up_top',
  'bottom_configure',
  'bottom_delete',
  'bottom_keyboard',
  'bottom_keyboard_24g',
  'bottom_keyboard_blue',
  'bottom_mouse',
  'bottom_rename',
  'bottom_share',
  'close',
  'cloud_download',
  'dislike',
  'folder_close',
  'help',
  'keyboard_kc',
  'leftbar_home',
  'leftbar_magnetism',
  'leftbar_programme',
  'leftbar_recovery',
  'light_frame',
  'like',
  'm_comfort',
  'm_custom',
  'm_gaming',
  'm_sensitive',
  'minimize',
  'mywork_load',
  'new_folder',
  'new_macro',
  'report',
  'return',
  'set_top',
  'topbar_edit',
  'topbar_home',
  'topbar_instagram',
  'topbar_light',
  'topbar_paint',
  'topbar_personal',
  'topbar_programme',
  'topbar_support',
] as const

const LEVELS = ['battery_0', 'battery_20', 'battery_40', 'battery_60', 'battery_80', 'battery_100'] as const

const PICTURES = [
  'default_mouse',
  'edit_folder',
  'eraser',
  'left_mouse_key',
  'loading',
  'middle_mouse_key',
  'mouse_keyUp',
  'mouse_keydown',
  'paint',
  'right_mouse_key',
  'shaft',
  'shaft_empty',
  'top_charge',
  'trigger_add',
] as const

const inFolder = (folder: string, name: string): string => new URL(`./img/${folder}/${name}.svg`, import.meta.url).href

const byName = <K extends string, T>(names: readonly K[], make: (name: K) => T): Readonly<Record<K, T>> =>
  Object.fromEntries(names.map((name) => [name, make(name)])) as Record<K, T>

/** The addresses of a button's picture in its states. */
export type StateSet = Readonly<Record<(typeof STATES)[number], string>>

/** The addresses of the interface's pictures, which `scripts/images.mjs` draws. */
export const img = {
  ...byName(BUTTONS, (name): StateSet => byName(STATES, (state) => inFolder(name, state))),
  ...byName(PICTURES, (name) => new URL(`./img/${name}.svg`, import.meta.url).href),
  battery: byName(LEVELS, (level) => inFolder('battery', level)),
}
