import type { FirmwareGuards } from '../../../../../contract/company.ts'
import { startInfo } from '../../../../desktop.ts'

/** The bytes that a controller wants to see before it lets its firmware be replaced. */
export function firmwareGuard(name: keyof FirmwareGuards): number[] {
  const guard = startInfo().firmware[name]
  if (!guard.length) throw new Error(`This build has no "${name}" in FIRMWARE.json, so it can't upgrade the device.`)
  return guard
}
