/** The protocol classes that drive the models of the catalogue. */
export type DeviceClass =
  | 'Orvane'
  | 'Marl'
  | 'QV200Common'
  | 'QV500Common'
  | 'QV500TIRKCommon'
  | 'QV500NoRgbCommon'
  | 'QV500VELKAMORCommon'
  | 'QV500Wide'
  | 'RO100COMMON'
  | 'ZU3016V_SINGLE_SOC'
  | 'ZU3016V_OPTIONLESS'
  | 'CommonMouse'

/** The generations of lighting firmware on the Sonix chip that number their effects in their own way. */
export type SonixLight = 'B' | 'C' | 'D' | 'E' | 'F' | 'G' | 'H' | 'I' | 'J' | 'K' | 'L' | 'M' | 'N' | 'O' | 'P' | 'Q'

/** What a keyboard with lights of one colour is told in place of a colour. Its `DAZZLE` and `NORMAL` are 0. */
export interface SingleColourLight {
  /** Colour nibble of the effects. */
  colour: 0 | 3
  /** Colour nibble of the two music effects; 'dazzle': 0 with colour cycling, 4 without. */
  music: 0 | 4 | 'dazzle'
  /** Milliseconds after a write. */
  pause: 500 | 1000
}

/** How a model is driven: its class, and what sets it apart from the class. Its key matrix follows from its name. */
export interface Driver {
  class: DeviceClass
  /** Members that the model sets after those of its class. */
  members?: {
    DAZZLE?: number
    NORMAL?: number
    /** Preset colours by colour nibble. */
    COMMONCOLOR?: readonly number[]
    picsCount?: number
  }
  sonixLight?: SonixLight
  singleColour?: SingleColourLight
}
