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
  ['Calculator', 'Calc'],
  ['My Computer', 'My\nPC'],
  ['return', 'Back'],
  ['LEDMODELOOP', 'Light'],
  ['open/close', 'On\nOff'],
  ['win_L', 'Lock'],
])

const NARROW = 50

/** The print of a key of this width, line by line. */
export function capLegend(keyName: string, width: number): string[] {
  const print = PRINTS.get(keyName) ?? keyName.replace(/^(r_|num_|__)(?=.)/, '')
  return (width < NARROW ? print.replace('Backspace', 'Back\nspace') : print).split(/[\n ]/)
}

const signWidth = (sign: string) => {
  if (sign > '\u3000') return 1
  if (/[mwMW]/.test(sign)) return 0.92
  if (/[A-Z]/.test(sign)) return 0.68
  return /[fijlrt]/.test(sign) ? 0.38 : 0.6
}

/** About how wide a print is, in font sizes. */
export const printWidth = (print: string): number => [...print].reduce((width, sign) => width + signWidth(sign), 0)

/** The name by which a key is read out and found. */
export const spokenLegend = (keyName: string): string => keyName.replaceAll('\n', ' ')
