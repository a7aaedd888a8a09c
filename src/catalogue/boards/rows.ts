/** Rows that most drawings share. The main block is 15 key widths wide. */
export const F1_TO_4 = 'F1 F2 F3 F4'
export const F5_TO_8 = 'F5 F6 F7 F8'
export const F9_TO_12 = 'F9 F10 F11 F12'
export const FUNCTION_ROW = `Esc _ ${F1_TO_4} _:.5 ${F5_TO_8} _:.5 ${F9_TO_12}`
export const DIGITS = '1 2 3 4 5 6 7 8 9 0 - ='
export const NUMBERS = `~ ${DIGITS} Backspace:2`
export const TAB = 'Tab:1.5 Q W E R T Y U I O P [ ] |:1.5'
export const CAPS = "Caps:1.75 A S D F G H J K L ; ' Enter:2.25"
/** Still without the right Shift: 12.25 key widths. */
export const SHIFT = 'LShift:2.25 Z X C V B N M , . /'
/** Still without what stands right of the space bar: 10 key widths. */
export const SPACE = 'LCtrl:1.25 LWin:1.25 LAlt:1.25 Space:6.25'
/** The space bar in three parts, as wide as the whole one. */
export const SPACE_PARTS = 'Space:2.25 Space:1.75#1 Space:2.25#2'
/** With Fn left of the space bar: 10.75 key widths. The whole space bar is the same key as the middle part. */
export const FN_ON_THE_LEFT = 'LCtrl:1.25 Fn LWin LAlt:1.25 Space:6.25#1'
export const ARROWS = 'Left Down Right'
export const LOW_ARROWS = 'Left! Down! Right!'

/** The function row over the main block, with up to two more keys after F12. */
export function functionRow(more = ''): string {
  if (!more) return FUNCTION_ROW
  if (more.includes(' ')) return `Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} ${more}`
  return `Esc _:.25 ${F1_TO_4} _:.25 ${F5_TO_8} _:.25 ${F9_TO_12} _:.25 ${more}`
}

/** Three keys of a knob in one, by what its push does. */
export const MUTING = '<VolDown,Mute,VolUp>'
export const PLAYING = '<VolDown,Play,VolUp>'
/** Its push makes it turn the backlight instead of the volume. */
export const SWITCHING = '<VolDown,*KnobMode,VolUp>'
export const WITHOUT_PUSH = '<VolDown,_,VolUp>'

/** Each key with the same size. */
export const each = (keys: string, size: string): string => keys.replaceAll(/(?<=\S)(?= |$)/g, size)
/** Keys as wide as those left of the space bar. */
export const wide = (keys: string): string => each(keys, ':1.25')
/** Two keys and a gap in the place of the three keys that other boards have right of the space bar. */
export const two = (keys: string): string => `${wide(keys)} _:.5`

/** The main block with the arrows and, right beside it, a column of four keys from the number row to the Shift row. */
export function withColumn(numberRow: string, column: string, bottomRow = `${SPACE} RAlt Fn RCtrl ${ARROWS}`): string {
  const [first, second, third, fourth] = column.split(' ')
  return `
    ${numberRow} ${first}
    ${TAB} ${second}
    ${CAPS} ${third}
    ${SHIFT} RShift:1.75 Up ${fourth}
    ${bottomRow}`
}
