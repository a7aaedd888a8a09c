/*
 * Pairs the wiring of each small pad with its drawing; many share the drawing of the number block
 * and differ in their top row and wiring. A lone `'_'` in a wiring stands for a whole empty row,
 * and without it the keys after it would move up one position. Boards without measures are centred
 * by drawing.ts at a pitch of at most 54, so `macro6`, with a pitch of 85, has to bring its own.
 * The knob of `macro4r` comes out 100 pixels wide at that limit, and its three functions start at
 * 0, 34 and 68, each 32 wide.
 */
import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { ARROWS } from './rows.ts'
import { wiredRows } from './wiring.ts'

/**
 * Seventeen keys in rows of four widths; with four more above them they make 21. The text begins
 * with a line break, so a blank line separates it from the top row of the board that includes it.
 * Num+ and NumEnter reach down into the next row, which therefore names one key width less.
 * `pad22` replaces the exact text `Num0:2` to split that key, so its spelling here matters.
 */
const PAD_21 = `
      NumLk Num/ Num* Num-
      Num7 Num8 Num9 Num+:1x2
      Num4 Num5 Num6
      Num1 Num2 Num3 NumEnter:1x2
      Num0:2 Num.`

/** Number pads and macro pads: their wiring follows no keyboard's. */
export const PADS = {
  pad: board(
    wiredRows(
      '_',
      'Esc   Tab  Fn   Backspace',
      'NumLk Num/ Num* Num-',
      'Num7  Num8 Num9 Num+      Num0',
      'Num4  Num5 Num6 _         Num.',
      'Num1  Num2 Num3 _         NumEnter',
    ),
    `
      Esc Tab Fn Backspace
      ${PAD_21}`,
  ),
  /** Wired like a snake, from row to row. */
  pad21s: board(
    wiredRows(
      'Esc  Tab  Fn   Backspace Num-     Num* Num/',
      'Num5 Num6 Num+ Num9      Num8     Num7 NumLk',
      'Num4 Num1 Num2 Num3      NumEnter Num. Num0',
    ),
    `
      Esc Tab Fn Backspace
      ${PAD_21}`,
  ),
  pad21u: board(
    wiredRows(
      'Esc   Tab  Backspace Fn',
      'NumLk Num/ Num*      Num-',
      'Num7  Num8 Num9      Num+',
      'Num4  Num5 Num6      _        Num0',
      'Num1  Num2 Num3      NumEnter Num.',
    ),
    `
      Esc Tab Backspace Fn
      ${PAD_21}`,
  ),
  pad19: board(
    wiredRows(
      'Esc   Num/ Num* Backspace',
      'NumLk Num8 Num9 Num-',
      'Num7  Num5 Num6 Num+',
      'Num4  Num2 Num3 NumEnter',
      'Num1  Num0 Num.',
    ),
    `
      Esc _ Backspace:2
      ${PAD_21}`,
  ),
  pad22: board(
    wiredRows(
      'Fn        Num-  Num+ _    NumEnter',
      'Backspace Num*  Num9 Num6 Num3 Num.',
      'Tab       Num/  Num8 Num5 Num2 Num00',
      'Esc       NumLk Num7 Num4 Num1 Num0',
    ),
    `
      Esc Tab Backspace Fn
      ${redrawn(PAD_21, ['Num0:2', 'Num0 Num00'])}`,
  ),
  pad23r: board(
    wiredRows(
      'Backspace Num-  Num+ _    NumEnter VolDown',
      'Fn        Num*  Num9 Num6 Num3     Num.',
      'Esc       Num/  Num8 Num5 Num2     VolUp',
      'Mute      NumLk Num7 Num4 Num1     Num0',
    ),
    `
      <VolDown,Mute,VolUp> Esc Fn Backspace
      ${PAD_21}`,
  ),
  pad22f: usual(`
    <VolDown,Fn,VolUp>:1.8 _:.2 Esc Backspace
    ${PAD_21}`),
  pad23f: usual(`
    Esc Tab Backspace <VolDown,Fn,VolUp>
    ${PAD_21}`),
  pad21m: usual(`
    Esc RCtrl RAlt Backspace
    ${PAD_21}`),
  /** Navigation keys beside a number pad. */
  pad34: board(
    wiredRows(
      '_',
      'Esc  Fn   =     (     )    Calculator Backspace',
      'Tab  Home PgUp  NumLk Num/ Num*       Num-',
      'Del  End  PgDn  Num7  Num8 Num9       Num+',
      'Left Up   Right Num4  Num5 Num6',
      'Down Num1 Num2  Num3  Num0 Num.       NumEnter',
    ),
    `
      Esc Fn =          _:.25 ( ) Calculator Backspace
      Tab Home PgUp     _:.25 NumLk Num/ Num* Num-
      Del End PgDn      _:.25 Num7 Num8 Num9 Num+:1x2
      _:3               _:.25 Num4 Num5 Num6
      _ Up _            _:.25 Num1 Num2 Num3 NumEnter:1x2
      Left Down Right   _:.25 Num0:2 Num.`,
  ),
  macro6: board(
    wiredRows('Copy Up Paste LightLoop', 'Left Down Right', '_', '_', '_', 'UserColour _ Paste'),
    `
      Copy Up Paste
      ${ARROWS}`,
    { measures: { deltX: 329, deltY: 78, pitch: 85, key: [43, 46], tops: [0, 87] } },
  ),
  /** A large knob beside a large Enter. */
  macro4r: board(
    wiredRows(
      'Enter Up Paste LightLoop _ _ _ _ _ _ _ _ _ _ _ UserColour',
      'Left Down Right',
      '_',
      '_ _ _ _ _ _ _ _ _ _ _ _ _ _ _ Mute',
      '_ _ _ _ _ _ _ _ _ _ _ _ _ _ _ VolDown',
      'UserColour _ Paste _ _ _ _ _ _ _ _ _ _ _ _ VolUp',
    ),
    `
      <VolDown,(Mute),VolUp>:2x2 _:.4 Enter:1x2`,
  ),
}
