import type { Control } from './control.ts'

/** The values of each operation on the command line, and what they stand for. */
const operations: Record<keyof Control, [values?: string, meaning?: string]> = {
  devices: ['', 'what is plugged in'],
  models: ['', 'what can be plugged in'],
  plug: ['<model> by=bluetooth', 'by cable, receiver or bluetooth; a second keyboard by receiver: receiver=B'],
  unplug: ['<device>'],
  sleep: ['<device>'],
  wake: ['<device>'],
  battery: ['<device> <percent> <charging>', '0: on battery, 1: charging, 2: full'],
  switchProfile: ['<device> <profile>', 'as with a key combination'],
  reset: ['<device>', 'as with a key combination'],
  memory: ['<device> <block>', 'matrix/0, fn/0, macro/3, picture/0 (painted keys), light'],
  overwrite: ['<device> <block> <at> [1,2]', 'bytes, as another program might'],
  picture: ['<device> <frame>', 'screen/0, or keys/0 of an animation'],
  written: ['<device>', 'the reports since the last time'],
  fault: ['<device> <kind> times=2', 'refuse, silence, delay, hang or cut'],
  screenBusy: ['<device> <times>'],
  vendor: ['[0,1,1,0]', 'any event report'],
  microphone: ['<state>', 'mute, unmute or unfind'],
  breakStream: ['<stream>', 'devices or vendor'],
  mail: ['<email>', 'the verification code that was mailed to it'],
  offer: ['<what> <version> <lowest>', 'application 260.3.0, service v188, firmware v107; no version: no offer'],
  webFault: ['<path> <kind> times=2', 'refuse, missing, proxy, answer, stall, cut or damage; / is every path'],
  webMend: ['', 'ends the faults of the web services'],
  webAsked: ['', 'the paths of the requests since the last time'],
}

export const isOperation = (name: string): name is keyof Control => Object.hasOwn(operations, name)

export const usage = Object.entries(operations)
  .map(([name, [values = '', meaning = '']]) => `${`${name} ${values}`.padEnd(44)}${meaning}`.trimEnd())
  .join('\n')
