import { readKeys } from '../../sdk/DBService/layerKeys.ts'
import { isSameKeyList, isSamePicture } from '../../sdk/DBService/sameConfig.ts'
import { betweenStreams } from './colourStreams.ts'
import { isDefault } from './keyAssignments.ts'
import { isStreamed } from './lightEffects.ts'
import type { Session } from './session.ts'

/**
 * For work in turn, after a doubt. Whether the device still holds what is shown of it; nothing when it does not answer,
 * and then it stays in doubt. The user notices nothing. What the device object remembers of other layers is given up.
 */
export async function holdsWhatIsShown(session: Session): Promise<boolean | undefined> {
  // One that comes up meanwhile stays.
  session.isInDoubt = false
  session.device.forgetKeys()
  const question = () => compare(session)
  const hasStream = isStreamed(session.currentConfig.light)
  const answer = hasStream ? betweenStreams(session, question, 'quietly') : question()
  const isSame = await answer.catch((error) => void console.warn('doubt: ', error))
  if (isSame === undefined) session.isInDoubt = true
  return isSame
}

async function compare(session: Session): Promise<boolean | undefined> {
  const { device, layer, currentConfig, currentLightPic } = session
  const { currentProfile } = device
  const inUse = (await device.getCurrentProfile()) ?? (await device.getCurrentProfile())
  if (inUse !== currentProfile) return inUse === undefined ? undefined : false
  const value = await readKeys(device, layer, false).catch(() => readKeys(device, layer, false))
  const shown = currentConfig.value.filter((item) => !isDefault(item))
  if (!isSameKeyList(shown, value)) return false
  if (!currentLightPic || !session.isKeyboard()) return true
  const picture = await session.device.getLightPic()
  return picture && isSamePicture(currentLightPic, picture)
}
