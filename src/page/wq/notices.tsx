import { type ReactNode, useState } from 'react'
import { res } from '../res/index.ts'
import './notices.css'

export interface HelpBoxProps {
  /** The hint. */
  title: string
  titleX: number
  titleW: number
}

/** A question mark that shows a hint beside it. */
export const HelpBox = ({ title, titleX, titleW }: HelpBoxProps) => {
  const [over, setOver] = useState(false)
  return (
    <div className="help" onPointerEnter={() => setOver(true)} onPointerLeave={() => setOver(false)}>
      <button
        type="button"
        aria-label={title}
        style={{ backgroundImage: `url("${res.img.help.normal}")` }}
        onFocus={() => setOver(true)}
        onBlur={() => setOver(false)}
      />
      {over && (
        <div
          role="tooltip"
          // Above everything, whatever lies over the page's own boxes.
          popover="manual"
          ref={(bubble) => bubble?.showPopover()}
          className="help-bubble"
          style={{ left: `calc(anchor(left) + ${titleX}px)`, width: titleW }}
        >
          {title}
        </div>
      )}
    </div>
  )
}

/** A bar filled from the left up to `rate` percent. */
export const Progress = ({ rate }: { rate: number }) => (
  <div className="progress" role="progressbar" aria-valuenow={rate}>
    <div style={{ width: `${rate}%` }} />
  </div>
)

export const Rotate = ({ children }: { children?: ReactNode }) => <div className="rotate">{children}</div>
