import { observer } from 'mobx-react-lite'
import { memo, useEffect, useRef } from 'react'
import type { LedScreenSpec } from '../../../../contract/device.ts'
import { res } from '../../../res/index.ts'
import { type Picture, shownOn } from '../../../store/pictures/picture.ts'
import { useStore } from '../../../store/store.ts'
import { showAtOnce } from '../../utils/showAtOnce.ts'
import { paintFrame } from './paintFrame.ts'
import { pitchOf } from './screen.ts'

const Thumbnail = memo(({ frame, screen }: { frame: Picture; screen: LedScreenSpec }) => {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    if (canvas.current) paintFrame(canvas.current, shownOn(screen, frame))
  }, [frame, screen])
  return <canvas ref={canvas} />
})

/** All frames in their order; a click takes one up. */
export const FrameStrip = observer(() => {
  const { drawStore } = useStore()
  const { allDrawArr, screen, selectIndex } = drawStore
  const { kbW, kbH } = screen
  const width = Math.max(68, Math.min(kbW, 128))
  const height = kbH > 22 ? Math.min(kbH, 64) : 15
  return (
    <ol className="frame-strip scroll-x" style={{ width: pitchOf(screen) * kbW, height: height + 21 }}>
      {allDrawArr.map((frame, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a frame is known by its place
        <li key={index}>
          <button
            ref={index === selectIndex ? showAtOnce : undefined}
            type="button"
            aria-label={`${res.text.总帧数()}${index + 1}`}
            aria-current={index === selectIndex || undefined}
            style={{ width, height }}
            onClick={() => drawStore.setSelectIndex(index)}
          >
            <Thumbnail frame={frame} screen={screen} />
          </button>
        </li>
      ))}
    </ol>
  )
})
