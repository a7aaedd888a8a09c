import type { ComponentPropsWithoutRef, CSSProperties, ReactNode } from 'react'
import { type BoxProps, withoutBox } from './box.tsx'
import './view.css'

export interface ViewProps {
  children?: ReactNode
  clickHandle?: () => void
}

/** A block that fills its box. What is pressed in it has its own control; `clickHandle` serves the area around it. */
export const View = ({ children, clickHandle }: ViewProps) => (
  // biome-ignore lint/a11y/noStaticElementInteractions: the area around a control, never the only way to act
  // biome-ignore lint/a11y/useKeyWithClickEvents: see above
  <div className="fill" onClick={clickHandle}>
    {children}
  </div>
)

export interface FlexProps extends Omit<ComponentPropsWithoutRef<'div'>, keyof BoxProps> {
  justifyContent?: CSSProperties['justifyContent']
  alignItems?: CSSProperties['alignItems']
}

export const FlexViewOver = (props: FlexProps) => {
  const { justifyContent, alignItems, style, className, ...rest } = withoutBox(props)
  return (
    <div
      {...rest}
      className={`fill ${className ?? ''}`}
      style={{ display: 'flex', justifyContent, alignItems, ...style }}
    />
  )
}

/** What does not fit is cut off. */
export const FlexView = ({ className = '', ...props }: FlexProps) => (
  <FlexViewOver {...props} className={`clipped ${className}`} />
)

export const Line = () => <hr className="line" />

export const VerticalLine = () => <div className="fill vertical-line" />
