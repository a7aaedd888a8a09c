import type { ComponentPropsWithoutRef, CSSProperties, ReactNode } from 'react'
import { type BoxProps, withoutBox } from './box.tsx'
import './view.css'

export interface HoverProps {
  hoverMode?: 'HightLight' | ''
}

const hoverClass = (mode: HoverProps['hoverMode']): string => (mode === 'HightLight' ? ' hover-highlight' : '')

export interface ViewProps extends HoverProps {
  children?: ReactNode
  clickHandle?: () => void
  /** Pressing on the block moves the frameless window. */
  drag?: boolean
}

/** A block that fills its box. What is pressed in it has its own control; `clickHandle` serves the area around it. */
export const View = ({ children, clickHandle, drag, hoverMode }: ViewProps) => (
  // biome-ignore lint/a11y/noStaticElementInteractions: the area around a control, never the only way to act
  // biome-ignore lint/a11y/useKeyWithClickEvents: see above
  <div className={`fill ${drag ? 'drag' : 'no-drag'}${hoverClass(hoverMode)}`} onClick={clickHandle}>
    {children}
  </div>
)

export const View2 = View

export interface FlexProps extends HoverProps, Omit<ComponentPropsWithoutRef<'div'>, keyof BoxProps> {
  flexDirection?: CSSProperties['flexDirection']
  justifyContent?: CSSProperties['justifyContent']
  alignItems?: CSSProperties['alignItems']
  horizontalScroll?: boolean
}

export const FlexViewOver = (props: FlexProps & { flexWrap?: boolean }) => {
  const {
    flexDirection,
    justifyContent,
    alignItems,
    flexWrap,
    hoverMode,
    horizontalScroll,
    style,
    className,
    ...rest
  } = withoutBox(props)
  return (
    <div
      {...rest}
      className={`fill${hoverClass(hoverMode)} ${className ?? ''}`}
      style={{
        display: 'flex',
        flexDirection,
        justifyContent,
        alignItems,
        flexWrap: flexWrap ? 'wrap' : 'nowrap',
        ...style,
      }}
    />
  )
}

export const FlexView2 = ({ className = '', ...props }: FlexProps & { flexWrap?: boolean }) => (
  <FlexViewOver {...props} className={`${props.horizontalScroll ? 'scroll-x' : 'clipped'} ${className}`} />
)

export const FlexView = (props: FlexProps) => <FlexView2 {...props} />

export const FlexColorView = ({ mouseOut, ...props }: FlexProps & { mouseOut?: () => void }) => (
  <FlexView {...props} onMouseLeave={mouseOut}>
    {null}
  </FlexView>
)

const lineColours = {
  Normal: '#2b2b2b',
  UserCenter: '#333333',
  User: '#3a3a3a',
  UserVerify: '#303030',
  按键设置: '#2e2e2e',
}

export const Line = ({ lineColor }: { lineColor?: keyof typeof lineColours }) => (
  <hr style={lineColor && { margin: 0, border: 0, borderTop: `1px solid ${lineColours[lineColor]}` }} />
)

export const VerticalLine = () => <div className="fill vertical-line" />

export const Ul = () => <ul className="bare" />
