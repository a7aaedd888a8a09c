import { observer } from 'mobx-react-lite'
import { type KeyboardEvent, useEffect, useState } from 'react'
import { connectionOf } from '../sdk/DriverIO/usb/connection.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/index.ts'
import type { PageTitle } from './pageProps.ts'
import { pageName, pageTable } from './pageTable.ts'
import { OnDemand } from './utils/OnDemand.tsx'

interface SubNavbarItemProps {
  title: string
  /** Chosen. */
  isClick: boolean
  clickHandle: () => void
}

const SubNavbarItem = ({ title, isClick, clickHandle }: SubNavbarItemProps) => (
  <wq.Button
    relative
    w="auto"
    h={32}
    marginRight={20}
    mode="子侧边栏"
    text={title}
    textW="auto"
    isHighlight={isClick}
    clickHandle={clickHandle}
  />
)

/** The tab shown of a page. Some pages keep it in a store, since others lead there. */
function useSubPage(title: PageTitle | undefined): [number, (place: number) => void] {
  const { lightPageStore, shareStore } = useStore()
  const own = useState(0)
  switch (title) {
    case '方案共享':
      return [shareStore.currentShareListNum, shareStore.setCurrentShareListNum]
    case '灯光设置':
      return [lightPageStore.pageIndex, lightPageStore.setPageIndex]
    case '画板模式':
      return [lightPageStore.ImgIndex, lightPageStore.setImgIndex]
    default:
      return own
  }
}

/** Users type to try an effect out, while the list that they chose it from still has the focus. Arrows open it. */
function spareClosedLists(event: KeyboardEvent): void {
  const { target, key } = event
  const isClosedList = target instanceof HTMLSelectElement && !target.matches(':open')
  if (isClosedList && key !== 'Tab') event.preventDefault()
}

/** The chosen page under the top bar, with its own tabs. */
export const MainLayout = observer(() => {
  const { deviceStore, pageStore, shareStore } = useStore()
  const device = deviceStore.currentDev?.deviceType
  const pages = pageTable(device)
  const page = pages[pageStore.pageIndex] ?? pages[0]
  const [chosen, choose] = useSubPage(page?.title)
  const place = chosen < (page?.subPages.length ?? 0) ? chosen : 0

  const placeOf = (wanted: PageTitle) => pages.findIndex(({ title }) => title === wanted)

  useEffect(() => {
    // Another device may have fewer pages.
    if (pageStore.pageIndex >= pages.length) pageStore.setPageIndex(0)
    shareStore.setMacrosPage(placeOf('方案共享'))
  })

  if (!page) return null
  const view = page.subPages[place]?.view
  const openPage = (title: PageTitle) => pageStore.setPageIndex(placeOf(title))
  return (
    <wq.View x={130} y={108} w={975} h={561}>
      <main data-view="MainLayout" onKeyDown={page.title === '灯光设置' ? spareClosedLists : undefined}>
        <h1 className="unseen">{pageName(page)}</h1>
        <wq.FlexView x={44} y={4} w={891} h={34} className="sub-tabs">
          {page.subPages.map(
            ({ title }, tab) =>
              title && (
                <SubNavbarItem key={title()} title={title()} isClick={tab === place} clickHandle={() => choose(tab)} />
              ),
          )}
        </wq.FlexView>
        {page.lineExist && <wq.Line x={44} y={38} w={891} h={1} />}
        <wq.View x={44} y={41} w={891} h={519}>
          {view && <OnDemand key={device && connectionOf(device)} view={view} props={{ openPage }} />}
        </wq.View>
      </main>
    </wq.View>
  )
})
