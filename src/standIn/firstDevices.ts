import type { StandInOptions } from './service.ts'

/**
 * Plugged in at the very first start: a device on each kind of connection. No keyboard is behind the receiver, as it
 * would bar the firmware upgrade of the others.
 */
export const firstDevices: StandInOptions['first'] = [
  ['qv200_k104_0534'],
  // The maker's keyboard with magnetic switches and a colour screen.
  [2057],
  // Its screen shows the weather.
  [2269],
  ['common_mouse', { by: 'receiver' }],
  ['qv300_k84_0538', { by: 'bluetooth' }],
]
