import { res } from '../res/index.ts'
import { wq } from '../wq/basics.ts'

const titles = {
  failed: res.text.启动失败,
  broken: res.text.此页面无法显示,
  takenOver: res.text.设备已由另一窗口控制,
  ended: res.text.应用已退出,
}

export type StopReason = keyof typeof titles

interface StopPageProps {
  reason: StopReason
  /** What went wrong, for the user. */
  detail: string
}

/** Stands in place of the application while the page can drive no device. */
export const StopPage = ({ reason, detail }: StopPageProps) => (
  <main className="stop" data-view="StopPage" role="alert">
    <h1>{titles[reason]()}</h1>
    {detail && <p>{detail}</p>}
    <wq.Button
      relative
      w={200}
      h={36}
      mode="Sparker"
      text={reason === 'takenOver' ? res.text.在此窗口继续() : res.text.重试()}
      clickHandle={() => location.reload()}
    />
  </main>
)
