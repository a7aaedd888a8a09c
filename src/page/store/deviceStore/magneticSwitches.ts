import type { ConfigValue, KeyAddress, KeyMagnetismMode, MagnetismMode } from '../../../contract/profile.ts'
import { findId } from '../../res/findId.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'
import { isKey } from './keyAssignments.ts'
import { changeAlone, edit } from './keyEditing.ts'
import { refuseUnread } from './options.ts'
import { ensureLoaded } from './profileLoad.ts'
import type { KeyboardSession } from './session.ts'

/** What a key goes back to when its setting is removed, unless there is one for all keys. */
const DEFAULT_SETTING = {
  mode: 'normal',
  option: 'normal',
  all: false,
  travel: 19,
  liftTravel: 19,
  fireLiftTravel: 3,
  firePressTravel: 2,
  fire: false,
  deadZoneTravel: 3.7,
} as const

const isTravel = (setting?: MagnetismMode): boolean => setting?.mode === 'normal' && setting.option === 'normal'

export const isForAllKeys = (setting?: MagnetismMode): boolean => isTravel(setting) && !!setting?.all

/** The settings that a setting for all keys leaves: the special behaviours, with its rapid trigger. */
function keptUnder(all: MagnetismMode, settings: MagnetismMode[]): MagnetismMode[] {
  return settings
    .filter(({ mode, option }) => mode === 'normal' && option !== 'normal')
    .map((kept) => {
      if (kept.fire === undefined) return kept
      const next = { ...kept, fire: all.fire }
      if (all.fire && kept.fireLiftTravel !== undefined) next.fireLiftTravel = all.fireLiftTravel
      if (all.fire && kept.firePressTravel !== undefined) next.firePressTravel = all.firePressTravel
      return next
    })
}

/** The settings of a profile after one was given, or taken from a key. */
export function mergeSetting(
  settings: MagnetismMode[],
  setting: MagnetismMode | undefined,
  original: number,
  index?: number,
): MagnetismMode[] {
  if (setting && isForAllKeys(setting)) return [...keptUnder(setting, settings), setting]
  if (setting?.option === 'gamepadKey') {
    return [...settings.filter(({ option }) => option !== 'gamepadKey'), setting]
  }
  const at = settings.findIndex(isKey({ original, index }))
  if (at < 0) return setting ? [...settings, setting] : settings
  return settings.toSpliced(at, 1, ...(setting ? [setting] : []))
}

/**
 * Gives a setting to a key or to all; without one the key loses its own. The keyboard never gives settings back, so
 * they are kept here, for its model: one that is kept already may never have reached this keyboard, and is sent too.
 */
export const setMagnetismMode = (
  session: KeyboardSession,
  setting: MagnetismMode | undefined,
  original: number,
  index?: number,
): Promise<boolean> =>
  session.inTurn(
    'setMagnetismMode',
    async () =>
      (await ensureLoaded(session)) && give(session, session.device.currentProfile ?? 0, setting, { original, index }),
  )

/** A key's functions, each into the next layer of its profile, then the setting that gives them their meaning. */
export const setOldMagnetismMode = (
  session: KeyboardSession,
  key: KeyAddress,
  functions: (ConfigValue | undefined)[],
  setting?: MagnetismMode,
): Promise<boolean> =>
  edit(session, async ({ isFn, profile }) => {
    if (isFn) return false
    for (const [slot, item] of functions.entries()) {
      if (item && !(await changeAlone(session, { isFn, profile: profile + slot }, item))) return false
    }
    return give(session, profile, setting, key)
  })

async function give(
  session: KeyboardSession,
  profile: number,
  setting: MagnetismMode | undefined,
  { original, index }: KeyAddress,
): Promise<boolean> {
  const { deviceType } = session.device
  const settings = MagnetismLocalService.getMagnetismModes(findId(deviceType), profile)
  const next = mergeSetting(settings, setting, original, index)
  if (next === settings) return true
  const sent = setting ?? { ...DEFAULT_SETTING, ...next.find(isForAllKeys), all: false, original, index }
  if (!(await session.talk((keyboard) => keyboard.setMagnetismMode(sent, profile)))) return false
  const { keyMagnetismMode } = session
  if (isTravel(setting) && keyMagnetismMode && keyMagnetismMode.mode !== 'custom') {
    session.keyMagnetismMode = { ...keyMagnetismMode, mode: 'custom' }
  }
  session.updateLayer(profile, { magnetismModes: next })
  MagnetismLocalService.setMagnetismModes(next, findId(deviceType), profile)
  return true
}

export function setKeyMagnetismMode(session: KeyboardSession, mode: KeyMagnetismMode): Promise<boolean> {
  if (!session.keyMagnetismMode) return refuseUnread(session)
  return session.write(
    (keyboard) => keyboard.setKeyMagnetismMode(mode),
    () => (session.keyMagnetismMode = { ...mode }),
  )
}
