import type { StateSet } from '../res/img.ts'
import './tiles.css'

/** How a key tile marks its key. `color` fills those looks that have no fill of their own. */
export interface KeyMode {
  color: string
  type: keyof typeof keyLooks
}

const keyLooks = {
  Default: 'default',
  CustomLight: 'light',
  CustomWeight: 'weight',
  Forbidden: 'forbidden',
  ClickDefault: 'click',
}

export interface KeyboardBlockProps {
  mode?: KeyMode
  /** The key's legend. */
  label: string
  /** What the key does now, shown under the pointer. */
  tip?: string
  clickHandle?: () => void
}

/** The clickable overlay of one key of the device picture. Its tint never fades the focus ring. */
export const KeyboardBlock = ({ mode, label, tip, clickHandle }: KeyboardBlockProps) => (
  <button
    type="button"
    className={`key-block ${keyLooks[mode?.type ?? 'Default']}`}
    aria-label={label}
    aria-description={tip}
    data-tip={tip && `${label} \u2192 ${tip}`}
    onClick={clickHandle}
  >
    <span className="key-tint" style={{ background: mode?.color || undefined }} />
  </button>
)

export interface ImgButtonProps {
  img: { path: StateSet; w?: number; h?: number }
  label: string
  isHighlight?: boolean
  /** A press leaves the focus in the field that has it, which would otherwise finish before the click comes. */
  sparesFocus?: boolean
  clickHandle?: () => void
}

/** A double click counts once: by its second click the next row, with its own bin, may have moved under the pointer. */
export const ImgButton = ({ img: { path, w, h }, label, isHighlight, sparesFocus, clickHandle }: ImgButtonProps) => (
  <button
    type="button"
    className="img-button"
    aria-label={label}
    title={label}
    onMouseDown={(event) => sparesFocus && event.preventDefault()}
    onClick={({ detail }) => detail < 2 && clickHandle?.()}
  >
    <span
      className="img-button-picture"
      style={Object.fromEntries([
        ['width', w ?? '100%'],
        ['height', h ?? '100%'],
        ['--normal', `url("${isHighlight ? path.active : path.normal}")`],
        ['--hover', `url("${isHighlight ? path.active : path.hover}")`],
        ['--active', `url("${path.active}")`],
      ])}
    />
  </button>
)

export const RedDot = () => <span className="red-dot" />
