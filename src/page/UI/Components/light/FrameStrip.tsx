import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { playAnimation } from './playAnimation.ts'

/** The frames of the animation with the time that each is shown. */
export const FrameStrip = observer(() => {
  const { userGifStore } = useStore()
  const { currentSelect, delayArr } = userGifStore
  const setDelay = (frame: number, delay: number) => {
    userGifStore.delayArr = delayArr.with(frame, delay)
  }
  return (
    <div className="animation-strip">
      {delayArr.length > 1 && (
        <wq.Button
          relative
          w="auto"
          h={28}
          mode="BorderBackground"
          text={res.text.播放()}
          clickHandle={() => playAnimation(10)}
        />
      )}
      <div className="frames scroll-x">
        {delayArr.map((delay, frame) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a frame is known by its place
          <div key={frame}>
            <button
              type="button"
              aria-current={frame === currentSelect || undefined}
              onClick={() => userGifStore.setCurrentSelect(frame)}
            >
              {frame + 1}
            </button>
            {delayArr.length > 1 && (
              <wq.SpinBox
                relative
                w={64}
                h={22}
                label={`${frame + 1}: ms`}
                min={1}
                max={255}
                step={1}
                value={delay}
                setValue={(value) => setDelay(frame, value)}
                changeFinished={(value) => setDelay(frame, value)}
              />
            )}
          </div>
        ))}
      </div>
    </div>
  )
})
