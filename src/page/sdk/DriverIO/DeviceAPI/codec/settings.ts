import { getBit } from '../../../../utils/bitOperation.ts'
import { valueForIndex } from '../../../../utils/tableValueForKey.ts'
import type { KeyboardOption } from '../DeviceInterface.ts'

/** Report rates in Hz by the code that stands for them. */
const reportRates: Readonly<Record<number, number>> = { 1: 1000, 2: 500, 4: 250, 8: 125 }

/** 0 for a rate that has no code. */
export const reportRateCode = (rate: number): number => valueForIndex(reportRates, rate) ?? 0

export const reportRateOf = (code: number | undefined): number | 'err' => reportRates[code ?? 0] ?? 'err'

/** The bit of each flag in the first option byte. */
const optionBits = {
  winKeyLockControl: 0,
  system: 2,
  wasdKeyAndArrowKeyExchange: 3,
  ledOff: 4,
  sLedOff: 5,
  keyboardMode: 6,
  keyboardLockControl: 7,
} satisfies Partial<Record<keyof KeyboardOption, number>>

/** The flags, the choice of the Fn matrix, power saving. */
export const encodeOption = (option: Partial<KeyboardOption>): [number, number, number] => [
  Object.entries(optionBits).reduce(
    (flags, [name, bit]) => flags | (option[name as keyof typeof optionBits] ? 1 << bit : 0),
    0,
  ),
  option.keyboardFnKeyMatrix ? 1 : 0,
  option.powerSaveMode ? 1 : 0,
]

export function decodeOption([flags = 0, fnMatrix = 0, powerSave = 0]: Uint8Array): KeyboardOption {
  const flag = (name: keyof typeof optionBits) => getBit(flags, optionBits[name]) === 1
  return {
    winKeyLockControl: flag('winKeyLockControl'),
    // Some firmwares report the system in the bit below the one that sets it.
    system: flag('system') || getBit(flags, 1) === 1,
    wasdKeyAndArrowKeyExchange: flag('wasdKeyAndArrowKeyExchange'),
    ledOff: flag('ledOff'),
    sLedOff: flag('sLedOff'),
    keyboardMode: flag('keyboardMode'),
    keyboardLockControl: flag('keyboardLockControl'),
    keyboardFnKeyMatrix: getBit(fnMatrix, 0) === 1,
    powerSaveMode: powerSave !== 0,
  }
}
