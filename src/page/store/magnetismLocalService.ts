import type { MagnetismMode } from '../../contract/profile.ts'
import { storedValue } from '../utils/storedValue.ts'

const key = 'MAGNETISM_MODES'

const keyOf = (deviceId: number, profile: number) => `${deviceId}_${profile}_${key}`

/** Switch settings that the device takes but never gives back, by the id that its connections share and by profile. */
export const MagnetismLocalService = {
  setMagnetismModes(modes: MagnetismMode[], deviceId: number, profile: number): void {
    localStorage.setItem(keyOf(deviceId, profile), JSON.stringify(modes))
  },

  getMagnetismModes(deviceId: number, profile: number): MagnetismMode[] {
    const stored = storedValue(keyOf(deviceId, profile))
    return Array.isArray(stored) ? stored : []
  },
}
