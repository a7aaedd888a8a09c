import { observer } from 'mobx-react-lite'
import { res } from '../res/index.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/index.ts'
import { CloseButton } from './WindowButtons.tsx'

const Waiting = ({ text }: { text?: string }) => (
  <>
    <wq.Rotate x={593} y={348} w={34} h={34}>
      <img src={res.img.loading} alt="" width={34} height={34} />
    </wq.Rotate>
    {text && <wq.Text y={400} h={30} type="升级警告" text={text} />}
  </>
)

/** Covers the page while an operation holds the busy state. */
export const Loading = observer(() => {
  const { state, senders, loadingTips } = useStore().toastStore
  if (state !== 'bussy') return null
  const text = senders.includes('drawTypeArr2Gif') ? res.text.正在生成GIF请稍候() : loadingTips
  return (
    // It can come between a press and its release, which is then no release outside of an open panel.
    <output className="layer busy notoutside" data-view="Loading" aria-busy>
      <Waiting text={text} />
    </output>
  )
})

/** Covers the page while the current wireless keyboard sleeps. */
export const DevSleepLoading = observer(() => {
  const { deviceStore, toastStore } = useStore()
  const device = deviceStore.currentDev?.deviceType
  const shown =
    toastStore.devSleepTipsShow &&
    device?.type === 'keyboard' &&
    (device.is24 || device.isblue) &&
    toastStore.sleepDevArr.some(
      ({ deviceType, status }) => status && deviceType.id === device.id && deviceType.devAddr === device.devAddr,
    )
  if (!shown) return null
  return (
    <div className="layer busy drag" data-view="DevSleepLoading" role="alert">
      <Waiting text={device.is24 ? res.text.未连接到24G键盘() : res.text.未连接到蓝牙()} />
      <CloseButton />
    </div>
  )
})
