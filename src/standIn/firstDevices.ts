import type { StandInOptions } from './service.ts'

/** Plugged in at the very first start: a device of each kind that the service lists. */
export const firstDevices: StandInOptions['first'] = [
  ['qv200_k104_0534'],
  // The maker's keyboard with magnetic switches and a colour screen.
  [2057],
  ['zu3016v_k61_1199', { by: 'receiver' }],
  ['common_mouse', { by: 'receiver' }],
  ['qv300_k84_0538', { by: 'bluetooth' }],
]
