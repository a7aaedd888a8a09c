import { DBService } from '../../sdk/DBService/index.ts'
import { betweenStreams } from './colourStreams.ts'
import { isDefault } from './keyAssignments.ts'
import { isStreamed } from './lightEffects.ts'
import type { Session } from './session.ts'

/**
 * For work in turn, after a doubt. Whether the device still holds what is shown of it; nothing when it does not answer,
 * and then it stays in doubt. What the device object remembers of other layers is given up.
 */
export async function holdsWhatIsShown(session: Session): Promise<boolean | undefined> {
  // One that comes up meanwhile stays.
  session.isInDoubt = false
  session.device.forgetKeys()
  const question = () => compare(session)
  const hasStream = isStreamed(session.currentConfig.light)
  const answer = hasStream ? betweenStreams(session, question) : question()
  const isSame = await answer.catch((error) => void console.warn('doubt: ', error))
  if (isSame === undefined) session.isInDoubt = true
  return isSame
}

async function compare(session: Session): Promise<boolean | undefined> {
  const { device, layer, currentConfig, currentLightPic: lightPic, areLevelsRead } = session
  const { currentProfile } = device
  const inUse = (await device.getCurrentProfile()) ?? (await device.getCurrentProfile())
  if (inUse !== currentProfile) return inUse === undefined ? undefined : false
  const held = await DBService.devToConfig(device, layer)
  // The comparison leaves out what is not answered.
  if ((lightPic && !held.lightPic) || (areLevelsRead && !held.dpi)) return undefined
  const shown = { ...currentConfig, lightPic, value: currentConfig.value.filter((item) => !isDefault(item)) }
  // The rate is that of a profile layer.
  return DBService.checkConfigValueEqual(shown, layer.isFn ? { ...held, reportRate: undefined } : held)
}
