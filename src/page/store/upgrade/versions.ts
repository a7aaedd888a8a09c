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

/** The versions of a firmware set, as "v105_oledv1a_mledv3" names them, in the order in which they are installed. */
function firmwareParts({ version_str }: FwVersionReply): Map<FirmwarePart, number> {
  const parts = new Map<FirmwarePart, number>()
  for (const [position, text] of version_str.split('_').filter(Boolean).entries()) {
    const part = (['oled', 'mled'] as const).find((name) => text.includes(name))
    if (part && !parts.has(part)) parts.set(part, firmwareVersion(text.slice(part.length)))
    else if (position === 0) parts.set('main', firmwareVersion(text))
  }
  return parts
}

/** The parts of an offer that a device with these versions needs. A version that is unknown needs none. */
export function oldParts(offer: FwVersionReply, installed: Partial<Record<FirmwarePart, number>>): FirmwarePart[] {
  const parts = firmwareParts(offer)
  if (!parts.get('main') && !parts.get('oled')) return []
  return [...parts].flatMap(([part, offered]) => {
    const own = installed[part] ?? Number.NaN
    // For the switches an older version, too, can be the one that fits the rest.
    return (part === 'mled' ? !Number.isNaN(own) && own !== offered : own < offered) ? part : []
  })
}
