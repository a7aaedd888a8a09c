/** Records and enumerations of the device service, as its wire schema names them. */

/** The check value that the device service adds to an outgoing report. */
export const CheckSumType = { BIT7: 0, BIT8: 1, NONE: 2 } as const
export type CheckSumType = (typeof CheckSumType)[keyof typeof CheckSumType]

/** The half of a 2.4 GHz receiver that a call addresses. */
export const DangleDevType = { DANGLEDEVTYPENONE: 0, KEYBOARD: 1, MOUSE: 2 } as const
export type DangleDevType = (typeof DangleDevType)[keyof typeof DangleDevType]

export const DeviceInterfaceType = { QUORKEYBOARD: 0, QUORBOOT: 1, QUORVENDER: 2 } as const
export type DeviceInterfaceType = (typeof DeviceInterfaceType)[keyof typeof DeviceInterfaceType]

/** What the device service streams to a device by itself. */
export const LightType = { MUSIC2: 0, SCREEN: 1, OTHER: 2 } as const
export type LightType = (typeof LightType)[keyof typeof LightType]

export interface Device {
  devtype: DeviceInterfaceType
  is24: boolean
  path: string
  id: number
  battery: number
  isonline: boolean
  vid: number
  pid: number
}

interface Status24 {
  battery: number
  isOnline: boolean
}

interface DangleStatus {
  status?: Status24
}

/** A 2.4 GHz receiver with its two halves; a half's id is the catalogue id without its minus sign. */
export interface DangleCommon {
  keyboard?: DangleStatus
  mouse?: DangleStatus
  path: string
  keyboardId: number
  mouseId: number
  vid: number
  pid: number
}

/** One entry of the device list: either field is set, never both. */
export interface WQDev {
  dev?: Device
  danglecommondev?: DangleCommon
}

export interface SystemInfo {
  diskSpaceTotal: number
  diskSpceAvailable: number
  netWorkTotalUp: number
  netWorkTotalDown: number
  cpuTemperater: number
  memTotal: number
  memUsed: number
  cpuUsage: number
}
