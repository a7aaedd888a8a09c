import type { DeviceTypeRecord } from '../../../../contract/device.ts'

/** What tells one connected device from another. The halves of a receiver share their path. */
export type Connection = Pick<DeviceTypeRecord, 'id' | 'devAddr'>

export const connectionOf = ({ id, devAddr }: Connection): string => `${id}@${devAddr}`

export const isSameConnection = (a: Connection, b: Connection): boolean => connectionOf(a) === connectionOf(b)
