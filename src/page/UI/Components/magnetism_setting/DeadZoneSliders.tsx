import { useState } from 'react'
import type { TravelLimits } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { VerticalSlider } from '../../utils/VerticalSlider.tsx'

interface DeadZoneSlidersProps {
  limits: Required<TravelLimits>
  /** Where the dead zone began when the box opened. */
  start: number
  setDeadZone: (deadZone: number) => void
}

/** Where on the way down the dead zone begins, and so where it ends on the way up. */
export function DeadZoneSliders({ limits, start, setDeadZone }: DeadZoneSlidersProps) {
  const [deadZone, show] = useState(start)
  return (
    <div className="dead-zone">
      {[res.text.按下(), res.text.抬起()].map((caption) => (
        <figure key={caption}>
          <figcaption>{caption}</figcaption>
          <VerticalSlider
            label={caption}
            min={limits.deadzoneMin}
            max={limits.deadzoneMax}
            step={0.1}
            sliderH={100}
            value={deadZone}
            fillBelow
            showValueBox="right"
            showValue={(value) => `${value}mm`}
            setValue={(value) => {
              show(value)
              setDeadZone(value)
            }}
          />
        </figure>
      ))}
    </div>
  )
}
