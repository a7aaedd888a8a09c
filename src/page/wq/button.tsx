import type { CSSProperties, MouseEvent } from 'react'
import type { StateSet } from '../res/img.ts'
import { Text, TextEll, type TextType } from './text.tsx'
import './button.css'

/** How a button looks at rest, under the pointer or pressed. What is absent stays as in the look before. */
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
  /** Its corners, where they are not those of all buttons. */
  radius?: number
}

const dim = 'var(--frame)'
const quiet = 'var(--quiet)'
const light = 'var(--text)'
const white = 'var(--bright)'
const accent = 'var(--accent)'
const field = 'var(--field)'
const raised = 'var(--raised)'
const hidden = 'transparent'
const solid = (colour: string, width = 1) => `${width}px solid ${colour}`

const scheme: Mode = {
  text: '按钮_常规',
  rest: { label: quiet, frame: solid(dim) },
  hover: { label: light, frame: solid(quiet) },
  pressed: { label: accent, frame: solid(accent) },
}
/** The small buttons around a macro event have a colour for each action. */
const macroAction = (fill: string): Mode => ({ text: '按钮_宏菜单', rest: { fill } })

/** The looks that pages choose from by name. */
const buttonModes = {
  子侧边栏: {
    text: '子侧边栏',
    rest: { label: quiet, underline: solid(hidden, 2) },
    hover: { label: light },
    pressed: { label: white, underline: solid(accent, 2) },
    radius: 0,
  },
  Lighter: { text: '按钮_常规', rest: { label: quiet }, hover: { label: light }, pressed: { label: white } },
  Bluer: { text: '按钮_子页面', rest: { label: quiet }, hover: { label: light }, pressed: { label: accent } },
  Border: {
    text: '按钮_子页面',
    rest: { label: white, frame: solid(dim) },
    hover: { frame: solid(quiet) },
    pressed: { frame: solid(accent) },
  },
  BorderBackground: {
    text: '按钮_子页面',
    rest: { label: white, frame: solid(field), fill: field },
    hover: { frame: solid(raised), fill: raised },
    pressed: { frame: solid(accent), fill: field },
  },
  Sparker: { text: '按钮_常规', rest: { label: white, fill: 'var(--accent-fill)' } },
  MacroAdd: macroAction('#ae641f'),
  MacroAdd_Head: {
    text: '按钮_宏菜单_Head',
    rest: { label: quiet },
    hover: { label: light },
    pressed: { label: accent },
  },
  MacroEdit: macroAction('var(--accent-fill)'),
  MacroDelete: macroAction('#b93a3a'),
  MacroSub: macroAction('#2d62b8'),
  MacroSub_Head: {
    text: '按钮_宏菜单',
    rest: { fill: raised },
    hover: { fill: field },
    pressed: { fill: raised },
  },
  Scheme: scheme,
  按键设置: {
    text: '按钮_常规',
    rest: { label: quiet, underline: solid(hidden, 2) },
    hover: { label: light },
    pressed: { label: accent, underline: solid(accent, 2) },
    radius: 0,
  },
  鼠标按键: { text: '鼠标按键', rest: { frame: solid(white) }, hover: { frame: solid(accent, 2) }, radius: 11 },
  下载: { ...scheme, text: '按钮_子页面' },
  StrokeSetting: {
    text: '按钮_logout',
    rest: { label: light, frame: solid(dim), fill: field },
    hover: { label: accent, frame: solid(accent) },
  },
  KeyTip: { text: '按钮_logout', rest: { label: accent, frame: solid(accent) } },
  KeyTipDisable: { text: '按钮_logout', rest: { label: quiet, frame: solid(dim) } },
} satisfies Record<string, Mode>

type ButtonMode = keyof typeof buttonModes

export interface ButtonProps {
  mode?: ButtonMode | ''
  text?: string
  textW?: number | string
  img?: { src?: StateSet; size?: { w?: number; h?: number } }
  /** Picture to the right of the label. */
  reverse?: boolean
  /** The current tab or choice. */
  isHighlight?: boolean
  isDisabled?: boolean
  /** Sends the form around it, as Enter in one of its fields then does. */
  submits?: boolean
  classname?: string
  /** The accessible name of a button without `text`. */
  label?: string
  clickHandle?: (event: MouseEvent) => void
}

/** The looks of a mode as variables of the style sheet: `--rest-frame`, `--hover-label`, `--pressed-img` and so on. */
function variables({ mode, img, isHighlight }: ButtonProps): CSSProperties {
  const { rest, hover, pressed }: Mode = buttonModes[mode || 'Lighter']
  const base: Look = { ...rest }
  const over: Look = { ...base, ...hover }
  const down: Look = { ...over, ...pressed }
  const underline = (look: Look) => look.underline ?? look.frame
  const marked = { label: down.label, frame: down.frame, underline: underline(down) }
  const looks = {
    rest: isHighlight ? { ...base, ...marked } : base,
    hover: isHighlight ? { ...over, underline: marked.underline } : over,
    pressed: down,
  }
  const images = {
    rest: isHighlight ? img?.src?.active : img?.src?.normal,
    hover: isHighlight ? img?.src?.active : img?.src?.hover,
    pressed: img?.src?.active,
  }
  return Object.fromEntries(
    (['rest', 'hover', 'pressed'] as const).flatMap((state) => [
      [`--${state}-label`, looks[state].label],
      [`--${state}-frame`, looks[state].frame],
      [`--${state}-fill`, looks[state].fill],
      [`--${state}-underline`, underline(looks[state])],
      [`--${state}-img`, images[state] && `url("${images[state]}")`],
    ]),
  )
}

const withLabel = (Label: typeof Text) => (props: ButtonProps) => {
  const { mode, text, textW = '100%', img, reverse, isHighlight, isDisabled, classname, clickHandle } = props
  const { text: labelType, radius }: Mode = buttonModes[mode || 'Lighter']
  const size = img?.src ? { width: img.size?.w ?? '100%', height: img.size?.h ?? '100%' } : { width: 0, height: 0 }
  return (
    // A disabled button stays an element that can be pressed: the press belongs to what lies around it.
    <button
      type={props.submits && !isDisabled ? 'submit' : 'button'}
      className={`button ${reverse ? 'reverse' : ''} ${classname ?? ''}`}
      aria-label={props.label}
      aria-disabled={isDisabled || undefined}
      aria-current={isHighlight || undefined}
      title={props.label}
      style={{ ...variables(props), borderRadius: radius }}
      onClick={(event) => {
        if (isDisabled) return
        clickHandle?.(event)
        event.stopPropagation()
      }}
    >
      {img && <span className="button-img" style={size} />}
      {text && (
        <span style={{ width: textW, minWidth: 0 }}>
          <Label text={text} type={labelType} />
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
    style={{ background: bg ?? 'transparent', borderColor: bg ?? quiet }}
    onClick={clickHandle}
  />
)
