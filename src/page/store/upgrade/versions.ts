import type { FwVersionReply } from '../../../contract/cloud.ts'

const weightOf = (version: string[]): number =>
  100_000 * Number(version[0]) + 1000 * Number(version[1]) + Number(version[2])

/** Compares versions of the form "a.b.c". */
export function isNewerApp(offered: string, installed: string): boolean {
  const [a, b] = [offered.split('.'), installed.split('.')]
  return a.length === b.length && a.length >= 3 && weightOf(a) > weightOf(b)
}

/** The number behind the "v"; NaN, which is neither more nor less than any other, for another text. */
const numberOf = (text: string, read: (digits: string) => number): number =>
  /^v/i.test(text) ? read(text.slice(1)) : Number.NaN

export const serviceVersion = (text: string): number => numberOf(text, Number)

const firmwareVersion = (text: string): number => numberOf(text, (digits) => Number.parseInt(digits, 16))

export type FirmwarePart = 'main' | 'oled' | 'mled'

/** The parts of a firmware set in the order in which they are installed, as in "v105_oledv1a_mledv3". */
export function firmwareParts({ version_str }: FwVersionReply): { part: FirmwarePart; version: number }[] {
  return version_str
    .split('_')
    .filter(Boolean)
    .map((text) => {
      const part = (['oled', 'mled'] as const).find((name) => text.includes(name))
      return { part: part ?? 'main', version: firmwareVersion(part ? text.slice(part.length) : text) }
    })
}
