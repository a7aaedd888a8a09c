import type { ComponentType, CSSProperties, ReactElement } from 'react'

const pageColour = 'var(--page)'

/** Background presets of a positioned box; the opacity holds for the widget inside it too. */
const forms = {
  DefaultBackground: { background: pageColour },
  弹出框: {
    background: 'var(--panel)',
    borderRadius: 'var(--corner-large)',
    boxShadow: 'var(--shadow-panel), 0 0 0 1px var(--line)',
  },
  EmptyBackground: { background: 'transparent' },
  MacroBackground: { background: 'var(--panel)' },
  Border: { background: 'transparent', border: '1px solid var(--line)' },
  背景页: { background: pageColour, opacity: 0.85 },
  picPreview: { background: 'color-mix(in srgb, var(--page) 70%, transparent)' },
} satisfies Record<string, Pick<CSSProperties, 'background' | 'border' | 'borderRadius' | 'boxShadow' | 'opacity'>>

type Form = keyof typeof forms

/** Where a widget stands on the design canvas; numbers are px. */
export interface BoxProps {
  x?: number | string
  y?: number | string
  w?: number | string
  h?: number | string
  /** Present, whatever its value: the box stands in the flow of its parent. */
  relative?: boolean
  form?: Form | ''
  marginRight?: number | string
  zIndex?: number
  /** Laid over everything else; an entry without a value removes the computed one. */
  wqStyle?: CSSProperties
}

/** The props of a widget that go on to its element: without those that its box has used. */
export function withoutBox<P extends object>(props: P & BoxProps): Omit<P & BoxProps, keyof BoxProps> {
  const { x, y, w, h, relative, form, marginRight, zIndex, wqStyle, ...own } = props
  return own
}

export const boxStyle = (props: BoxProps): CSSProperties => {
  const { x = 0, y = 0, w = '100%', h = '100%', relative, form, marginRight, zIndex = 1, wqStyle } = props
  return {
    position: relative === undefined ? 'absolute' : 'relative',
    left: x,
    top: y,
    width: w,
    height: h,
    ...forms[form || 'EmptyBackground'],
    marginRight: marginRight || undefined,
    zIndex,
    ...wqStyle,
  }
}

/** Puts a widget into a positioned box; the widget gets every prop, the box props included. */
export const positioned =
  <P extends object>(Widget: ComponentType<P>): ((props: P & BoxProps) => ReactElement) =>
  (props) => (
    <div style={boxStyle(props)}>
      <Widget {...props} />
    </div>
  )
