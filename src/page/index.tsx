import { createRoot } from 'react-dom/client'
import { getLanguage, langueLocale } from '../contract/languages.ts'
import { connect } from './connect.ts'
import { connectDesktop, onDesktop } from './desktop.ts'
import { init } from './init.ts'
import { loadTexts } from './res/string/index.ts'
import { currentLanguage } from './res/string/language.ts'
import { storeRegistry } from './store/registry.ts'
import { StoreContext } from './store/store.ts'
import { APP } from './UI/APP.tsx'
import { dropStrayClicks } from './UI/dropStrayClicks.ts'
import { fitCanvas } from './UI/fitCanvas.ts'
import { keepBrowserOut } from './UI/keepBrowserOut.ts'
import { offerToDeleteDamaged } from './UI/offerToDeleteDamaged.ts'
import { StopPage, type StopReason } from './UI/StopPage.tsx'
import { sparePointedControls } from './UI/sparePointedControls.ts'
import { tellOfErrors } from './UI/tellOfErrors.ts'
import { followFocus } from './UI/utils/layers.ts'
import './UI/page.css'
import './UI/shell.css'

const root = createRoot(document.getElementById('root') as HTMLElement, {
  onUncaughtError(error) {
    reportError(error)
    stop('broken', error)
  },
})

/** From here on the page drives nothing: it says why, and how to go on. */
const stop = (reason: StopReason, error?: unknown) =>
  root.render(<StopPage reason={reason} detail={error instanceof Error ? error.message : ''} />)

/** Set once the application is gone, which makes all that the page is still doing fail. */
let lost: StopReason | undefined
const lose = (reason: StopReason) => {
  lost = reason
  stop(reason)
}

async function start() {
  fitCanvas()
  keepBrowserOut()
  sparePointedControls()
  dropStrayClicks()
  followFocus()
  try {
    // The youngest things that the page needs of a browser.
    if (!CSS.supports('selector(:open)') || !('currentCSSZoom' in Element.prototype))
      throw new Error('This browser is too old: install Chrome, Edge or Chromium 133 or later.')
    connectDesktop(await connect())
  } catch (error) {
    await loadTexts(getLanguage(navigator.language.toLowerCase()))
    throw error
  }
  onDesktop('takenOver', () => lose('takenOver'))
  onDesktop('ended', () => lose('ended'))
  await loadTexts()
  document.documentElement.lang = langueLocale[currentLanguage()].locale[0] ?? ''
  await init()
  tellOfErrors()
  storeRegistry.pageStore.reportPages()
  void offerToDeleteDamaged()
  root.render(
    <StoreContext value={storeRegistry}>
      <APP />
    </StoreContext>,
  )
}

start().catch((error) => (lost ? stop(lost) : stop('failed', error)))
