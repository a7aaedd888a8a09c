import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { showAtOnce } from '../../utils/showAtOnce.ts'
import { BytesImage } from './BytesImage.tsx'
import { currentScreen, pitchOf } from './screen.ts'

/** All frames in their order; a click takes one up. */
export const FrameStrip = observer(() => {
  const { drawStore } = useStore()
  const { allDrawArr, selectIndex } = drawStore
  const screen = currentScreen()
  const { kbW, kbH } = screen

  const select = (index: number) => {
    drawStore.setZoom(1)
    drawStore.setSeletIndex(index)
    drawStore.forgetSteps()
  }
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
            onClick={() => select(index)}
          >
            {frame.length > 0 && <BytesImage bytes={frame} />}
          </button>
        </li>
      ))}
    </ol>
  )
})
