import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFile } from 'node:fs/promises'
import { release } from 'node:os'
import { join } from 'node:path'
import { replaceFile } from '../replaceFile.ts'

const switches = [
  '--remote-debugging-pipe',
  // Colours go on flowing to the devices while the window is hidden.
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
  // No question, bubble or bar of the browser's own. The last one holds back the bar that warns of other switches.
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-search-engine-choice-screen',
  '--disable-sync',
  '--hide-crash-restore-bubble',
  '--password-store=basic',
  '--use-mock-keychain',
  '--test-type',
  // The first screen and the system's sound are captured without a question, all screens together after one.
  '--auto-select-screen-capture-source',
  '--system-audio-capture-default_checked',
  '--enable-features=PulseaudioLoopbackForScreenShare',
  '--enable-usermedia-screen-capturing',
  '--autoplay-policy=no-user-gesture-required',
  // So no page but the application's may ever get into this browser.
  '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1',
  '--no-proxy-server',
  // The shared memory of a container is too small for a window.
  '--disable-dev-shm-usage',
  // Under Wayland the window takes no size, and GNOME doesn't bring a hidden one back.
  ...(process.env.DISPLAY ? ['--ozone-platform=x11'] : []),
  // Windows 7.
  ...(release().startsWith('6.1') ? ['--disable-gpu'] : []),
  // The browser's sandbox refuses to start for root.
  ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
]

/** The offers that no switch turns off: to translate, to keep a password, to fill a form in, to print. */
const preferences = {
  translate: { enabled: false },
  printing: { enabled: false },
  credentials_enable_service: false,
  autofill: { profile_enabled: false, credit_card_enabled: false },
}

/** Starts the browser with one window without bars, and with its debugging pipe on the descriptors 3 and 4. */
export async function startBrowser(browser: string, profileFolder: string, address: string): Promise<ChildProcess> {
  const file = join(profileFolder, 'Default', 'Preferences')
  // The browser fills in what is missing.
  const kept = await readFile(file, 'utf8')
    .then(JSON.parse)
    .catch(() => ({}))
  await replaceFile(file, JSON.stringify({ ...kept, ...preferences }))
  const child = spawn(browser, [`--app=${address}`, `--user-data-dir=${profileFolder}`, ...switches], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    // A terminal's signals reach all of its processes, and this one is needed until the application has ended in order.
    detached: process.platform !== 'win32',
  })
  await once(child, 'spawn')
  return child
}
