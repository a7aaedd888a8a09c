import { observer } from 'mobx-react-lite'
import type { KeyboardEvent } from 'react'
import { startInfo } from '../desktop.ts'
import { res } from '../res/index.ts'
import { openViews } from '../store/openViews.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/index.ts'
import { openLogin } from './Components/user/openLogin.ts'
import { hasService } from './hasService.ts'
import { type PageEntry, pageName, pageTable } from './pageTable.ts'
import { WindowButtons } from './WindowButtons.tsx'

const Tab = ({ page, current, choose }: { page: PageEntry; current: boolean; choose: () => void }) => (
  <button type="button" role="tab" className="top-tab" aria-selected={current} onClick={choose}>
    <img src={current ? page.src.active : page.src.normal} alt="" />
    <img className="over" src={page.src.hover} alt="" />
    <span>{pageName(page)}</span>
  </button>
)

/** The arrows, Home and End move the focus; Enter or Space then opens the page. */
function moveAmongTabs(event: KeyboardEvent<HTMLElement>): void {
  const tabs = [...event.currentTarget.querySelectorAll('button')]
  const at = tabs.indexOf(event.target as HTMLButtonElement)
  const to = { ArrowLeft: at - 1, ArrowRight: (at + 1) % tabs.length, Home: 0, End: -1 }[event.key]
  if (to !== undefined) tabs.at(to)?.focus()
}

const FULL = 18
const LOW = 20

/** Charge of a keyboard or mouse behind a receiver. */
const BatteryGauge = observer(() => {
  const { batteryStore, deviceStore } = useStore()
  const { battery } = batteryStore
  if (!deviceStore.currentDev?.deviceType.is24 || !battery) return null
  const charging = battery.state === 1
  return (
    <wq.View x={1004} y={50} w={42} h={42}>
      <output aria-label={`${res.text.电量()} ${battery.battery} %`} title={`${battery.battery} %`}>
        <img src={res.img.battery.battery_0} alt="" width={42} />
        <span
          className="battery-fill"
          style={{
            width: Math.ceil((battery.battery / 100) * FULL),
            background: battery.battery > LOW ? 'var(--accent)' : 'var(--warning)',
            opacity: charging ? 0.5 : 1,
          }}
        />
        {charging && <img src={res.img.top_charge} alt="" width={16} className="battery-charge" />}
      </output>
    </wq.View>
  )
})

/** The user's name, or the way to log in. */
const Account = observer(() => {
  const { userStore } = useStore()
  return (
    <wq.View x={1050} y={56} w={160} h={30}>
      {userStore.user ? (
        <wq.TextEll y={6} h={20} type="描述" text={userStore.user.name} />
      ) : (
        <wq.Button h={30} mode="Lighter" text={res.text.登录注册()} clickHandle={openLogin} />
      )}
    </wq.View>
  )
})

/** The bar over the pages: logo, one tab for each page, battery, window buttons. */
export const Top_zr = observer(() => {
  const { deviceStore, macroStore, pageStore } = useStore()

  const choose = (place: number) => {
    if (!macroStore.checkIsRec()) pageStore.setPageIndex(place)
  }

  return (
    <wq.View x={0} y={0} h={108}>
      <header data-view="Top_zr">
        <wq.Img x={40} y={24} w={200} h={60} type="完全装入" imgBg={startInfo().pictures.topnav_logo} />
        <div className="top-tabs" role="tablist" onKeyDown={moveAmongTabs}>
          {pageTable(deviceStore.currentDev?.deviceType).map((page, place) => (
            <Tab
              key={page.title}
              page={page}
              current={place === pageStore.pageIndex && !openViews.userOpen}
              choose={() => choose(place)}
            />
          ))}
        </div>
        <BatteryGauge />
        {hasService('account') && <Account />}
        <WindowButtons />
      </header>
    </wq.View>
  )
})
