import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { ToastContainer } from 'react-toastify/unstyled'
import 'react-toastify/ReactToastify.css'
import { openViews } from '../store/openViews.ts'
import type { StoreRegistry } from '../store/registry.ts'
import { useStore } from '../store/store.ts'
import { isInBootLoader } from '../store/upgrade/helpStore.ts'
import { Help } from './Components/upgrade/Help.tsx'
import { Contained } from './utils/Contained.tsx'
import { OnDemand, onDemand, type View } from './utils/OnDemand.tsx'
import { PopFunBox } from './utils/PopFunBox.tsx'
import { StoreErrorWarning } from './utils/StoreErrorWarning.tsx'
import { Welcome } from './Welcome.tsx'
import { Welcome_keyboard } from './Welcome_keyboard.tsx'

const MainPage = onDemand(() => import('./MainPage.tsx'), 'MainPage')
const DevUpgrade = onDemand(() => import('./Components/upgrade/DevUpgrade.tsx'), 'DevUpgrade')
const AppUpgrade = onDemand(() => import('./Components/upgrade/AppUpgrade.tsx'), 'AppUpgrade')

/** The screen for a device that lost its firmware, for none, before one was entered, and after. */
function currentScreen({ deviceStore, isKeyStore }: StoreRegistry): View {
  if (deviceStore.currentDev && isInBootLoader(deviceStore.currentDev.deviceType)) return Help
  if (deviceStore.deviceArr.length === 0) return Welcome
  return isKeyStore.isSelectDev ? MainPage : Welcome_keyboard
}

export const APP = observer(() => {
  const stores = useStore()
  const { lightPageStore, toastStore } = stores
  const { state: popUpOpen, prop: popUp } = toastStore.popFunState

  // Without dependencies: whatever changes what is shown here, the lighting tab begins at its first page again.
  useEffect(() => lightPageStore.setPageIndex(0))

  return (
    <>
      <ToastContainer position="top-center" autoClose={5000} newestOnTop closeOnClick theme="dark" />
      <div id="screen">
        <OnDemand view={currentScreen(stores)} props={{}} />
      </div>
      {openViews.devUpgradeOpen && (
        <OnDemand view={DevUpgrade} props={{}} close={() => (openViews.devUpgradeOpen = false)} />
      )}
      {openViews.appUpgradeOpen && (
        <OnDemand view={AppUpgrade} props={{}} close={() => (openViews.appUpgradeOpen = false)} />
      )}
      <StoreErrorWarning />
      {popUpOpen && (
        <Contained close={toastStore.closePopFun}>
          <PopFunBox {...popUp} />
        </Contained>
      )}
    </>
  )
})
