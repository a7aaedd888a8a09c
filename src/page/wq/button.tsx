import type { CSSProperties, PointerEventHandler } from 'react'
import { shade, Text, TextEll, type TextType } from './text.tsx'
import './button.css'

/** The three looks of a button. An absent look is that before it. */
interface Look {
  label?: string
  frame?: string
  fill?: string
  underline?: string
}

interface Mode {
  text: TextType
  rest?: Look
  hover?: Look
  pressed?: Look
  radius?: number
}

const { dim, mid, light, white, accent } = shade
const teal = '#1c9c8e'
const panel = '#2a2c2e'
const hidden = 'transparent'
const solid = (colour: string, width = 1) => `${width}px solid ${colour}`

const scheme: Mode = {
  text: '按钮_常规',
  rest: { label: mid, frame: solid(dim) },
  hover: { label: light, frame: solid(mid) },
  pressed: { label: accent, frame: solid(accent) },
  radius: 3,
}
const stroke: Mode = {
  text: '按钮_logout',
  rest: { label: '#b0b4b6', frame: solid('#5a5e60'), fill: '#1d2021' },
  hover: { label: '#3fdcea', frame: solid('#3fdcea') },
  radius: 2,
}

/** The looks that pages choose from by name. */
export const buttonModes = {
  子侧边栏: {
    text: '子侧边栏',
    rest: { label: dim, underline: solid(hidden, 2) },
    hover: { label: mid },
    pressed: { label: white, underline: solid(accent, 2) },
  },
  Lighter: { text: '按钮_常规', rest: { label: dim }, hover: { label: mid }, pressed: { label: white } },
  Bluer: { text: '按钮_子页面', rest: { label: mid }, hover: { label: light }, pressed: { label: accent } },
  Border: {
    text: '按钮_子页面',
    rest: { label: white, frame: solid(dim) },
    hover: { frame: solid(mid) },
    pressed: { frame: solid(accent) },
    radius: 3,
  },
  BorderBackground: {
    text: '按钮_子页面',
    rest: { label: white, frame: solid(panel), fill: panel },
    hover: { frame: solid('#3b3e40'), fill: '#3b3e40' },
    pressed: { frame: solid(accent), fill: panel },
    radius: 2,
  },
  Sparker: { text: '按钮_常规', rest: { label: white, frame: solid(teal), underline: 'none', fill: teal }, radius: 2 },
  MacroAdd: { text: '按钮_宏菜单', rest: { fill: '#c9772b' }, radius: 2 },
  MacroAdd_Head: {
    text: '按钮_宏菜单_Head',
    rest: { label: mid },
    hover: { label: light },
    pressed: { label: accent },
  },
  MacroEdit: { text: '按钮_宏菜单', rest: { fill: '#137f86' }, radius: 2 },
  MacroDelete: { text: '按钮_宏菜单', rest: { fill: '#b93a3a' }, radius: 2 },
  MacroSub: { text: '按钮_宏菜单', rest: { fill: '#2d62b8' }, radius: 2 },
  MacroSub_Head: {
    text: '按钮_宏菜单',
    rest: { fill: '#2f3234' },
    hover: { fill: '#232627' },
    pressed: { fill: '#2f3234' },
  },
  Scheme: scheme,
  按键设置: {
    text: '按钮_常规',
    rest: { label: mid, underline: solid(hidden, 2) },
    hover: { label: light },
    pressed: { label: accent, underline: solid(accent, 2) },
  },
  鼠标按键: { text: '鼠标按键', rest: { frame: solid(white) }, hover: { frame: solid(accent, 2) }, radius: 11 },
  下载: { ...scheme, text: '按钮_子页面' },
  StrokeSetting: stroke,
  KeyTip: { text: '按钮_logout', rest: { label: '#2fe9f7', frame: solid('#2fe9f7') }, radius: 2 },
  KeyTipDisable: { text: '按钮_logout', rest: { label: '#808080', frame: solid('#808080') }, radius: 2 },
  Common: stroke,
} satisfies Record<string, Mode>

export type ButtonMode = keyof typeof buttonModes

/** Addresses of a picture in its three states. */
export interface StateImages {
  normal: string
  hover: string
  active: string
}

export interface ButtonProps {
  mode?: ButtonMode | ''
  text?: string
  textW?: number | string
  img?: { src?: StateImages; size?: { w?: number; h?: number } }
  /** Picture to the right of the label. */
  reverse?: boolean
  /** The current tab or choice. */
  isHightLight?: boolean
  isDisabled?: boolean
  classname?: string
  /** The accessible name of a button without `text`. */
  label?: string
  clickHandle?: () => void
  mouseEnter?: PointerEventHandler
  mouseLeave?: PointerEventHandler
}

/** The looks of a mode as variables of the style sheet: `--rest-frame`, `--hover-label`, `--pressed-img` and so on. */
function variables({ mode, img, isHightLight, isDisabled }: ButtonProps): CSSProperties {
  const { rest, hover, pressed }: Mode = buttonModes[mode || 'Lighter']
  const base: Look = { ...rest }
  const over: Look = { ...base, ...hover }
  const down: Look = { ...over, ...pressed }
  const underline = (look: Look) => look.underline ?? look.frame
  const marked = { label: down.label, frame: down.frame, underline: underline(down) }
  const looks = {
    rest: isHightLight ? { ...base, ...marked } : base,
    hover: isHightLight ? { ...over, underline: marked.underline } : over,
    pressed: down,
  }
  const images = {
    rest: isHightLight ? img?.src?.active : img?.src?.normal,
    hover: isHightLight ? img?.src?.active : img?.src?.hover,
    pressed: img?.src?.active,
  }
  return Object.fromEntries(
    (['rest', 'hover', 'pressed'] as const).flatMap((state) => [
      [`--${state}-label`, isDisabled ? mid : looks[state].label],
      [`--${state}-frame`, isDisabled && looks[state].fill ? solid(panel) : looks[state].frame],
      [`--${state}-fill`, isDisabled && looks[state].fill ? panel : looks[state].fill],
      [`--${state}-underline`, underline(looks[state])],
      [`--${state}-img`, images[state] && `url("${images[state]}")`],
    ]),
  )
}

const withLabel = (Label: typeof Text) => (props: ButtonProps) => {
  const { mode, text, textW = '100%', img, reverse, isHightLight, isDisabled, classname, clickHandle } = props
  const { text: labelType, radius }: Mode = buttonModes[mode || 'Lighter']
  const size = img?.src ? { width: img.size?.w ?? '100%', height: img.size?.h ?? '100%' } : { width: 0, height: 0 }
  return (
    // A disabled button stays an element that can be pressed: the press belongs to what lies around it.
    <button
      type="button"
      className={`button ${reverse ? 'reverse' : ''}`}
      aria-label={props.label}
      aria-disabled={isDisabled || undefined}
      aria-current={isHightLight || undefined}
      title={props.label}
      style={{ ...variables(props), borderRadius: radius }}
      onClick={(event) => {
        if (isDisabled) return
        clickHandle?.()
        event.stopPropagation()
      }}
      onPointerEnter={props.mouseEnter}
      onPointerLeave={props.mouseLeave}
    >
      {img && <span className="button-img" style={size} />}
      {text && (
        <span style={{ width: textW, minWidth: 0 }}>
          <Label text={text} type={labelType} classname={classname} />
        </span>
      )}
    </button>
  )
}

export const Button = withLabel(Text)
export const ButtonELL = withLabel(TextEll)

const fits = { 完全覆盖背景区: 'cover', 完全装入: 'contain' }

export const Img = ({ imgBg, type = '完全覆盖背景区' }: { imgBg?: string; type?: keyof typeof fits }) => (
  <div
    className="fill"
    style={imgBg ? { background: `url("${imgBg}") center / ${fits[type]} no-repeat` } : undefined}
  />
)

export interface ColorBlockProps {
  bg?: string
  label?: string
  clickHandle?: () => void
}

export const ColorBlock = ({ bg, label, clickHandle }: ColorBlockProps) => (
  <button
    type="button"
    className="color-block"
    aria-label={label ?? bg}
    style={{ background: bg ?? 'transparent', borderColor: bg ?? '#929292' }}
    onClick={clickHandle}
  />
)
