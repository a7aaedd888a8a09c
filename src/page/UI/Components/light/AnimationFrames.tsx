import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { HorizontalSlider } from '../../utils/HorizontalSlider.tsx'
import { showAtOnce } from '../../utils/showAtOnce.ts'
import { DelayField } from '../works/DelayField.tsx'

/** What a delay of one is worth on the page, in milliseconds. */
const PER_DELAY = 10

/** Goes through the frames, and plays them. */
const Player = observer(() => {
  const { currentSelect, setCurrentSelect, startPlay, userPicFrames } = useStore().userGifStore
  const count = userPicFrames.length
  const step = (text: string, to: number) => (
    <wq.Button
      relative
      w={28}
      h={24}
      mode="BorderBackground"
      text={text}
      isDisabled={to < 0 || to >= count}
      clickHandle={() => setCurrentSelect(to)}
    />
  )
  return (
    <div className="player">
      {step('<', currentSelect - 1)}
      <HorizontalSlider
        label={res.text.总帧数()}
        sliderW={110}
        min={1}
        max={count}
        step={1}
        value={currentSelect + 1}
        setValue={(frame) => setCurrentSelect(frame - 1)}
      />
      {step('>', currentSelect + 1)}
      <wq.Button
        relative
        w="auto"
        h={24}
        mode="BorderBackground"
        text={res.text.播放()}
        clickHandle={() => startPlay(PER_DELAY)}
      />
    </div>
  )
})

/** The frames of the animation with the time that each is shown. */
export const AnimationFrames = observer(() => {
  const { currentSelect, delayArr, setCurrentSelect, setDelay } = useStore().userGifStore
  const [hidden, setHidden] = useState(false)
  const isAnimation = delayArr.length > 1
  return (
    <div className="animation-strip">
      {isAnimation && (
        <div className="frame-walk">
          <Player />
          <wq.CheckBox
            relative
            w="auto"
            h={16}
            text={res.text.隐藏帧率()}
            checkState={hidden}
            clickHandle={() => setHidden(!hidden)}
          />
        </div>
      )}
      <div className="frames scroll-x">
        {delayArr.map((delay, frame) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a frame is known by its place
          <div key={frame}>
            <button
              ref={frame === currentSelect ? showAtOnce : undefined}
              type="button"
              aria-current={frame === currentSelect || undefined}
              onClick={() => setCurrentSelect(frame)}
            >
              {frame + 1}
            </button>
            {isAnimation && !hidden && (
              <DelayField
                h={22}
                label={`${frame + 1}: ms`}
                delay={delay}
                setDelay={(value) => setDelay(frame, value)}
              />
            )}
          </div>
        ))}
      </div>
    </div>
  )
})
