import type { Control } from '../../src/standIn/control.ts'

export const hex = (bytes: readonly number[] = []): string =>
  bytes.map((byte) => byte.toString(16).padStart(2, '0')).join(' ')

/** Reads the key layers of simulated devices, an entry as "00 00 04 00". */
export function keyEntries(devices: () => Control) {
  async function entries(device: string, layer = 'matrix/0'): Promise<string[]> {
    const matrix = (await devices().memory(device, layer)) ?? []
    return Array.from({ length: matrix.length / 4 }, (_, at) => hex(matrix.slice(4 * at, 4 * at + 4)))
  }
  return {
    entryAt: async (device: string, position: number, layer?: string) => (await entries(device, layer))[position],
    /** Where the first layer holds an entry, for the first time or a later one. */
    async positionOf(device: string, entry: string, occurrence = 0): Promise<number> {
      const position = (await entries(device)).flatMap((held, at) => (held === entry ? [at] : []))[occurrence]
      if (position === undefined) throw new Error(`${device} holds no ${entry}.`)
      return position
    },
  }
}
