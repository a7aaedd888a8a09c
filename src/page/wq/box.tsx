import type { ComponentType, CSSProperties, ReactElement } from 'react'

const pageColour = '#121212'

/** Background presets of a positioned box; the opacity holds for the widget inside it too. */
const forms = {
  DefaultBackground: { background: pageColour },
  弹出框: { background: '#1c1c1c', boxShadow: '0 24px 64px rgba(0,0,0,0.55), 0 0 0 1px #2c2c2c' },
  弹出框1: { background: '#1c1c1c', border: '2px solid #4a4a4a' },
  EmptyBackground: { background: 'transparent' },
  MacroBackground: { background: '#1c1c1c' },
  Border: { background: 'transparent', border: '1px solid #2b2b2b' },
  配置页: { background: pageColour, boxShadow: '-10px 0 16px -8px #000, 10px 0 16px -8px #000' },
  背景页: { background: pageColour, opacity: 0.85 },
  颜色选择框背景: { background: '#252525' },
  测试: { background: 'green' },
  可调整: { background: pageColour },
  loading: { background: pageColour, opacity: 0.7 },
  被选中: { background: 'linear-gradient(90deg, #1f1e1e, #121212)' },
  用户协议: { background: 'transparent', border: '1px solid #5a5a5a' },
  picPreview: { background: 'rgba(18,18,18,0.7)' },
  背景页透: { background: pageColour, opacity: 0.35 },
  Border_halvent: { background: 'transparent', border: '1px solid #c4c4c4' },
} satisfies Record<string, Pick<CSSProperties, 'background' | 'border' | 'boxShadow' | 'opacity'>>

export type Form = keyof typeof forms

/** Where a widget stands on the design canvas; numbers are px. */
export interface BoxProps {
  x?: number | string
  y?: number | string
  w?: number | string
  h?: number | string
  /** Present, whatever its value: the box stands in the flow of its parent. */
  relative?: boolean
  display?: CSSProperties['display']
  form?: Form | ''
  marginRight?: number | string
  zIndex?: number
  /** Laid over everything else; an entry without a value removes the computed one. */
  wqStyle?: CSSProperties
}

/** The props of a widget that go on to its element: without those that its box has used. */
export function withoutBox<P extends object>(props: P & BoxProps): Omit<P & BoxProps, keyof BoxProps> {
  const { x, y, w, h, relative, display, form, marginRight, zIndex, wqStyle, ...own } = props
  return own
}

const placed = ({ x = 0, y = 0, w = '100%', h = '100%', relative, display, form }: BoxProps): CSSProperties => ({
  position: relative === undefined ? 'absolute' : 'relative',
  left: x,
  top: y,
  width: w,
  height: h,
  display: display || 'block',
  ...forms[form || 'EmptyBackground'],
})

export const boxStyle = (props: BoxProps): CSSProperties => ({
  ...placed(props),
  marginRight: props.marginRight || undefined,
  zIndex: props.zIndex ?? 1,
  ...props.wqStyle,
})

/** Always above the widgets around it. */
const popUpStyle = (props: BoxProps): CSSProperties => ({ ...placed(props), zIndex: 999 })

const wrapped =
  (style: (props: BoxProps) => CSSProperties) =>
  <P extends object>(Widget: ComponentType<P>): ((props: P & BoxProps) => ReactElement) =>
  (props) => (
    <div style={style(props)}>
      <Widget {...props} />
    </div>
  )

/** Puts a widget into a positioned box; the widget gets every prop, the box props included. */
export const positioned = wrapped(boxStyle)
export const positionedPopUp = wrapped(popUpStyle)
