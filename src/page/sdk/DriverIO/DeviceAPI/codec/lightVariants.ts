import { valueForKey } from '../../../../utils/tableValueForKey.ts'

/** The variants of an effect by number: a direction, a shape, a music style. */
export interface Variants {
  write(option?: string): number
  read(variant: number): string
}

/** Two variants; every word but the first one, and every number but 0, is the second. */
export const either = (first: string, second: string): Variants => ({
  write: (option) => (option === undefined || option === first ? 0 : 1),
  read: (variant) => (variant ? second : first),
})

/** Variants that a device reports and that are never written. */
export const reported = (first: string, second: string): Variants => ({ ...either(first, second), write: () => 0 })

/** Variants with numbers of their own; an unknown word counts as 0, an unknown number as the first word. */
export const numbered = (numbers: Readonly<Record<string, number>>, absent = 0): Variants => ({
  write: (option) => (option === undefined ? absent : (Object.hasOwn(numbers, option) && numbers[option]) || 0),
  read: (variant) => valueForKey(numbers, variant) ?? Object.keys(numbers)[0] ?? '',
})

export const WAVEOP = { right: 0, left: 1, down: 2, up: 3 } as const
export const MP = { upright: 0, separate: 1, intersect: 2 } as const
/** Picture slots; here the number is the whole option byte. */
export const USEROP = { 1: 0x00, 2: 0x10, 3: 0x20, 4: 0x30, 5: 0x40 } as const
