import type { ConfigRecord, LightSetting } from '../../../contract/profile.ts'

/** A profile in use. Its lighting is unknown until the device was read. */
export interface Profile extends Omit<ConfigRecord, 'light'> {
  light?: LightSetting
}

export const emptyProfile = (): Profile => ({
  name: '',
  category: '',
  reportRate: 0,
  value: [],
  isShared: false,
  hasUpload: false,
  needDelete: false,
})

/** The same content for a new row, of which no server knows. */
export const copyOf = ({ localId, serverId, ...profile }: Profile): Profile => ({ ...profile, isShared: false })

/** What a device holds of a profile; a field that it did not give is absent. */
export type DeviceProfile = Pick<ConfigRecord, 'value'> &
  Partial<Pick<ConfigRecord, 'reportRate' | 'light' | 'logoLight' | 'lightPic' | 'dpi'>>

/** What the store knows of one key layer of the device; its keys are absent while they are in doubt. */
export type LayerProfile = Partial<Pick<ConfigRecord, 'value' | 'magnetismModes'>>

/** The fields that got an answer, so that the others replace nothing. */
export const answered = <Fields extends object>(fields: Fields): Partial<Fields> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Partial<Fields>
