import { observer } from 'mobx-react-lite'
import { res } from '../res/index.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/basics.ts'
import { Modal } from './utils/Modal.tsx'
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
  if (state !== 'busy') return null
  const text = senders.includes('drawTypeArr2Gif') ? res.text.正在生成GIF请稍候() : loadingTips
  return (
    <Modal view="Loading" label={text || res.text.请稍候()} level="loading" deaf>
      {/* It can come between a press and its release, which is then no release outside of an open panel. */}
      <output className="busy notoutside" aria-busy>
        <Waiting text={text} />
      </output>
    </Modal>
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
    toastStore.isAsleep(device)
  if (!shown) return null
  const text = device.is24 ? res.text.未连接到24G键盘() : res.text.未连接到蓝牙()
  return (
    <Modal view="DevSleepLoading" label={text} level="sleep">
      <div className="busy">
        <Waiting text={text} />
        <CloseButton />
      </div>
    </Modal>
  )
})
