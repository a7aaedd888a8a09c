import { desktop, startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { ownWindow } from '../ownWindow.ts'
import { storeRegistry } from '../registry.ts'

/** The size of a captured picture. In a much smaller one the browser gets the colours wrong. */
const WIDTH = 320
const HEIGHT = 200

/** Milliseconds to read what to answer, before the browser's question covers it. */
const ADVICE_TIME = 2500

async function advise(signal: AbortSignal): Promise<void> {
  storeRegistry.toastStore.setInfo(res.text.请允许共享整个屏幕())
  await sleep(ADVICE_TIME)
  signal.throwIfAborted()
}

/** The application's own window gives the first screen without a question; any other browser lets the user choose. */
async function captureDisplay(signal: AbortSignal, frameRate: number, audio?: MediaTrackConstraints) {
  if (!startInfo().hasOwnWindow) await advise(signal)
  const video = { displaySurface: 'monitor', width: { max: WIDTH }, height: { max: HEIGHT }, frameRate }
  const options = { video, audio, systemAudio: 'include', selfBrowserSurface: 'exclude' }
  const wasHidden = ownWindow.isHidden
  const stream = await navigator.mediaDevices.getDisplayMedia(options)
  // The browser brings a window to the front whose capture begins.
  if (wasHidden) void desktop().window.hide()
  return stream
}

export const captureScreen = (signal: AbortSignal): Promise<MediaStream> => captureDisplay(signal, 25)

/** Sound comes only with a picture. What the browser does for a voice would take the music out. */
export const captureSound = (signal: AbortSignal): Promise<MediaStream> =>
  captureDisplay(signal, 1, { echoCancellation: false, noiseSuppression: false, autoGainControl: false })

/** All screens in one picture: the own window's only way to another than the first. The browser asks yes or no. */
export async function captureAllScreens(signal: AbortSignal): Promise<MediaStream> {
  await advise(signal)
  const mandatory = { chromeMediaSource: 'screen', maxWidth: 2 * WIDTH, maxHeight: 2 * HEIGHT, maxFrameRate: 25 }
  return navigator.mediaDevices.getUserMedia({ video: { mandatory } as MediaTrackConstraints })
}
