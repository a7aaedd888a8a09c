import { res } from '../../../res/index.ts'
import { MAX_DELAY } from '../../../store/pictures/frameDelay.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'

interface DelayFieldProps {
  label: string
  delay: number
  setDelay: (delay: number) => void
  w?: number
  h?: number
}

/** How long a frame is shown. */
export function DelayField({ label, delay, setDelay, w = 64, h = 24 }: DelayFieldProps) {
  const { toastStore } = useStore()
  return (
    <wq.SpinBox
      relative
      {...{ w, h, label }}
      min={1}
      max={MAX_DELAY}
      step={1}
      value={delay}
      setValue={setDelay}
      changeFinished={setDelay}
      onTooLarge={() => toastStore.setErr(res.text.输入的时间请勿超过255ms())}
    />
  )
}
