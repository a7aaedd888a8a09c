/** What stands on a drawn key where the key's name is too long for it or is no print. */
const PRINTS = new Map([
  ['(space)', ''],
  ['(Application)', 'Menu'],
  ['BackSpace', 'Backspace'],
  ['Delete', 'Del'],
  ['Insert', 'Ins'],
  ['Page\nUp', 'PgUp'],
  ['Page\nDown', 'PgDn'],
  ['Print\nScreen', 'PrtSc'],
  ['Scroll\nLock', 'ScrLk'],
  ['Num\nLock', 'Num'],
  ['Caps Lock', 'Caps'],
  ['FN', 'Fn'],
  ['r_FN', 'Fn'],
  ['K42', '#'],
  ['K45', '\\'],
  ['homepage', 'Home\npage'],
  ['LEDMODELOOP', 'Light'],
  ['open/close', 'On\nOff'],
  ['win_L', 'Lock'],
])

/** The print of a key, line by line. */
export const capLegend = (keyName: string): string[] =>
  (PRINTS.get(keyName) ?? keyName.replace(/^(r_|num_|__)(?=.)/, '')).split(/[\n ]/)

/** The name by which a key is read out and found. */
export const spokenLegend = (keyName: string): string => keyName.replaceAll('\n', ' ')
