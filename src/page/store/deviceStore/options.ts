import type { MouseParam, SleepKeyTime } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { startLight, stopLight } from './colourStreams.ts'
import { isStreamed } from './lightEffects.ts'
import type { KeyboardSession, MouseSession, Session } from './session.ts'

/** Reads what a device keeps outside its profiles. What it does not answer stays as it was, and the user is told. */
export async function readOptions(session: Session): Promise<void> {
  await session.talk(async (device) => {
    if (device.deviceType.otherSetting?.deBounce) {
      await take(session, device.getDeBounce, (deBounce) => session.updateOther({ deBounce }))
    }
    if (session.isKeyboard()) await readKeyboardOptions(session)
    if (session.isMouse()) await readMouseOptions(session)
  })
}

async function take<Value>(session: Session, ask: () => Promise<Value | undefined>, keep: (value: Value) => unknown) {
  const value = await ask()
  if (value === undefined) session.tellFailure()
  else keep(value)
}

async function readKeyboardOptions(session: KeyboardSession): Promise<void> {
  const { device } = session
  const { sleep_24, sleep_bt, auto, screenLight, LED, magnetism } = device.deviceType.otherSetting ?? {}
  if (sleep_24 || sleep_bt) await take(session, device.getSleepKeyTime, (sleep) => session.updateOther({ sleep }))
  if (auto) await take(session, device.getAutoOsen, (isAuto) => (session.isAuto = isAuto))
  if (screenLight && LED?.isRgb === '24') {
    const { light } = session.currentConfig
    const effect = await device.getOledEffect()
    const screenLight = isStreamed(light) ? light : effect
    if (screenLight) session.updateOther({ screenLight })
    else session.tellFailure()
  }
  if (magnetism) await take(session, device.getKeyMagnetismMode, (mode) => (session.keyMagnetismMode = mode))
  session.keyboardOption = (await device.getKeyboardOption()) ?? session.keyboardOption
}

async function readMouseOptions(session: MouseSession): Promise<void> {
  await take(session, session.device.getMousePARAM, (param) => (session.mouseParam = param))
  await take(session, session.device.getDpiColor, (colours) => (session.dpiColorArr = colours))
}

/**
 * In place of a write of several values of which the user changed one, while the others were never answered. They are
 * asked for again, so that the next try can work.
 */
export async function refuseUnread(session: Session): Promise<false> {
  session.tellFailure()
  await readOptions(session)
  return false
}

/** Reads the keyboard's switches; its lights go by the power-save mode. */
export async function getKeyboardOption(session: KeyboardSession): Promise<void> {
  const option = await session.talkBeside((keyboard) => keyboard.getKeyboardOption())
  session.keyboardOption = option ?? session.keyboardOption
  await (session.blockSetLight ? stopLight(session) : startLight(session))
}

export const setReportRate = (session: Session, reportRate: number): Promise<boolean> =>
  session.write(
    (device) => device.setReportRate(reportRate),
    () => session.keep({ reportRate }),
  )

export const setDeBounce = (session: Session, deBounce: number): Promise<boolean> =>
  session.write(
    (device) => device.setDeBounce(deBounce),
    () => session.updateOther({ deBounce }),
  )

export function setSleepTime(session: KeyboardSession, sleep: SleepKeyTime): Promise<boolean> {
  if (!session.currentOther.sleep) return refuseUnread(session)
  return session.write(
    (keyboard) => keyboard.setSleepKeyTime(sleep),
    () => session.updateOther({ sleep }),
  )
}

/** The keyboard changed them by itself, so the old ones are of no use any more. */
export async function getSleepTime(session: KeyboardSession): Promise<void> {
  session.updateOther({ sleep: await session.ask((keyboard) => keyboard.getSleepKeyTime()) })
}

/** Takes the state that is shown and goes over to the other one. */
export const setAutoOsen = (session: KeyboardSession, shown: boolean): Promise<boolean> =>
  session.write(
    (keyboard) => keyboard.setAutoOsen(!shown),
    () => (session.isAuto = !shown),
  )

export function setMouseParam(session: MouseSession, change: Partial<MouseParam>): Promise<boolean> {
  if (!session.mouseParam) return refuseUnread(session)
  const param = { ...session.mouseParam, ...change }
  return session.write(
    (mouse) => mouse.setMousePARAM(param),
    () => (session.mouseParam = param),
  )
}
