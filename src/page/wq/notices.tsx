import { type CSSProperties, type ReactNode, useState } from 'react'
import { res } from '../res/index.ts'
import './notices.css'

export interface BubbleProps {
  /** The hint. */
  title: string
  direction?: 'bottom' | 'top' | 'right'
  titleX?: number | string
  titleW?: number | string
  borderRadius?: number
  hideTriangle?: boolean
  alwaysShow?: boolean
}

const places = {
  bottom: { top: 15 },
  top: { top: -50, translate: '-50% -50%' },
  right: { top: '50%', left: 110, translate: '-50% -50%' },
  level: { top: '50%', translate: '-50% -50%' },
} satisfies Record<string, CSSProperties>

const Help = ({ size, ...props }: BubbleProps & { size: number }) => {
  const { title, direction, titleX, titleW = 150, borderRadius, hideTriangle, alwaysShow } = props
  const [over, setOver] = useState(false)
  const place: CSSProperties = places[direction ?? 'level']
  return (
    <div className="help" onPointerEnter={() => setOver(true)} onPointerLeave={() => setOver(false)}>
      <button
        type="button"
        aria-label={title}
        style={{ width: size, height: size, backgroundImage: `url("${res.img.help.normal}")` }}
        onFocus={() => setOver(true)}
        onBlur={() => setOver(false)}
      />
      {(over || alwaysShow) && (
        <div role="tooltip" className="help-bubble" style={{ ...place, left: titleX ?? place.left ?? '50%' }}>
          {!hideTriangle && <span className="help-triangle" />}
          <span style={{ width: titleW, borderRadius }}>{title}</span>
        </div>
      )}
    </div>
  )
}

export const HelpBox = ({ title }: Pick<BubbleProps, 'title'>) => <Help title={title} direction="bottom" size={25} />
export const HelpBox2 = (props: BubbleProps) => <Help {...props} size={21} />

/** A bar filled from the left up to `rate` percent. */
export const Progress = ({ rate }: { rate: number }) => (
  <div className="progress" role="progressbar" aria-valuenow={rate}>
    <div style={{ width: `${rate}%` }} />
  </div>
)

export const Rotate = ({ children }: { children?: ReactNode }) => <div className="rotate">{children}</div>
