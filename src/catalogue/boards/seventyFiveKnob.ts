import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { european, GERMAN, JAPANESE, japanese } from './regions.ts'
import { FN_ON_THE_LEFT, MUTING, PLAYING, SPACE, SWITCHING, two, WITHOUT_PUSH } from './rows.ts'
import { even, spaced } from './seventyFive.ts'
import { TEMPLATE } from './template.ts'
import { down, rewired } from './wiring.ts'

const K81AR = spaced('', `${MUTING} Del PgUp PgDn _`)
const K84P = spaced('Del', `${PLAYING} Home PgUp PgDn End`)
const K84S = spaced('Del', `${SWITCHING} Home PgUp PgDn End`)
const K85JP = spaced('Home', `${MUTING} Del PgUp PgDn _`)

/**
 * Boards with a function row, one or two columns of keys right of the main block, and a knob. The push of the knob
 * mutes (`r`), plays and pauses (`p`) or makes the knob turn the backlight (`s`).
 */
export const SEVENTY_FIVE_KNOB = {
  k80ar: usual(spaced('Del', `${MUTING} _ _ PgUp PgDn`, two('RAlt Fn'))),
  k80br: usual(spaced('', `${MUTING} Ins Del _ _`)),
  k81ar: usual(K81AR),
  k81ariso: usual(european(K81AR)),
  /** The knob stands in the number row. */
  k81er: usual(spaced('', `_ ${MUTING} Del PgUp PgDn`)),
  k81br: usual(spaced('', `${MUTING} Del PgUp PgDn _`, 'RAlt Fn App')),
  k81cr: usual(spaced('', `${MUTING} Ins Del End _`)),
  k81dr: usual(spaced('', `${MUTING} Ins Del PgUp PgDn`, two('RAlt Fn'))),
  k82r: usual(spaced('', `${MUTING} Ins Del PgUp PgDn`)),
  /** The knob cannot be given other functions. */
  k82fr: usual(spaced('', '<*VolDown,*Mute,*VolUp> Ins Del PgUp PgDn')),
  k82ar: usual(spaced('Home', `${MUTING} Del PgUp PgDn _`)),
  k82br: usual(spaced('Del', `${MUTING} Home PgUp PgDn _`)),
  k82bp: usual(spaced('Del', `${PLAYING} Home PgUp PgDn _`)),
  k82bs: usual(spaced('Del', `${SWITCHING} Home PgUp PgDn _`)),
  k82cr: usual(spaced('', `${MUTING} Del Home PgUp PgDn`)),
  k82ct: usual(spaced('', `${WITHOUT_PUSH} Del Home PgUp PgDn`)),
  k82dr: usual(spaced('', '<VolDown,(Mute),VolUp> Home Del PgUp PgDn')),
  k82er: usual(spaced('Del', `${MUTING} Home End PgUp PgDn`, two('Fn RCtrl'))),
  k82gp: usual(spaced('Del', `${PLAYING} PgUp PgDn End _`)),
  k83ar: usual(spaced('Del', `${MUTING} Ins End PgUp PgDn`)),
  k83ap: usual(spaced('Del', `${PLAYING} Ins End PgUp PgDn`)),
  k83br: usual(spaced('Del', `${MUTING} Home End PgUp PgDn`)),
  /** The knob turns the other way. */
  k83cr: usual(spaced('Del', '<VolUp,Mute,VolDown> Home End PgUp PgDn')),
  /** The wheel of a mouse; pressing it is the right Ctrl. The space bar in one part or in three. */
  k82w: usual(`
    ${redrawn(spaced('Del', '_ Home End PgUp PgDn'), ['RShift:1.75', 'RShift:1.75#1'], [SPACE, FN_ON_THE_LEFT], ['RAlt Fn RCtrl', 'RAlt:1.25 <WheelUp,RCtrl,WheelDown>'])}

    _:4.5 Space:2.25 Space:1.75#1 RShift:2.25`),
  k84r: usual(spaced('Del', `${MUTING} Home PgUp PgDn End`)),
  k84rde: usual(european(spaced('Del', '<VolDown,(Mute),VolUp> Home PgUp PgDn End')), { legends: GERMAN }),
  k84p: usual(K84P),
  k84piso: usual(european(K84P)),
  k84s: usual(K84S),
  /** The knob cannot be given other functions. */
  k84fs: usual(redrawn(K84S, [SWITCHING, '<*VolDown,*KnobMode,*VolUp>'])),
  k84siso: usual(european(K84S)),
  k84sde: usual(european(K84S), { legends: GERMAN }),
  k84sbr: usual(redrawn(european(K84S), ['. /', '. Ro'])),
  k84as: usual(spaced('Del', '<VolDown,KnobMode,VolUp> Home PgUp PgDn End', 'RWin RAlt Fn')),
  /** The backlight's two steps have positions of their own. */
  k84b: board(
    rewired(
      TEMPLATE,
      down(84, 'KnobMode Del Home PgUp PgDn'),
      down(90, 'VolUp VolDown'),
      down(96, 'LightUp LightDown'),
    ),
    spaced('', `${SWITCHING} Del Home PgUp PgDn`),
  ),
  k85r: usual(even(`PrtSc Pause Del _:.3 ${MUTING}`, 'Home PgUp PgDn End')),
  k85jp: usual(redrawn(japanese(K85JP), ['Space:6.25 RAlt Fn RCtrl', 'NoConvert Space:4.25 Convert Kana Fn Ro']), {
    legends: JAPANESE,
  }),
}
