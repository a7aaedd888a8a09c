import { refuseUnread } from './options.ts'
import { loadCurrentConfig } from './profileLoad.ts'
import type { MouseSession } from './session.ts'

const toFront = (list: number[], place: number): number[] => [
  ...list.slice(place, place + 1),
  ...list.toSpliced(place, 1),
]

/** All levels travel together: none is written while the others were never answered. */
export async function setDpi(session: MouseSession, dpi: number[]): Promise<boolean> {
  if (!session.areLevelsRead) {
    session.tellFailure()
    await loadCurrentConfig(session)
    return false
  }
  return session.write(
    (mouse) => mouse.setDPI(dpi),
    () => session.keep({ dpi }),
  )
}

export function setDpiColor(session: MouseSession, colours: number[]): Promise<boolean> {
  if (session.dpiColorArr.length === 0) return refuseUnread(session)
  return session.write(
    (mouse) => mouse.setDpiColor(colours),
    () => (session.dpiColorArr = colours),
  )
}

/** Makes a level the first, with its colour. Where the colours don't follow, the levels go back to theirs. */
export async function moveDpiToFront(session: MouseSession, place: number): Promise<boolean> {
  const { dpi = [] } = session.currentConfig
  if (session.dpiColorArr.length === 0) return refuseUnread(session)
  return session.busy('moveDpiToFront', async () => {
    if (!(await setDpi(session, toFront(dpi, place)))) return false
    if (await setDpiColor(session, toFront(session.dpiColorArr, place))) return true
    await setDpi(session, dpi)
    return false
  })
}
