import { compareStructural } from 'mobx'

/** The first key of a table whose value equals the given one; whole-number keys come first, in rising order. */
export const valueForKey = <Key extends string>(
  table: Readonly<Record<Key, unknown>>,
  value: unknown,
): Key | undefined => (Object.keys(table) as Key[]).find((key) => compareStructural(table[key], value))

/** The same key as a number. */
export function valueForIndex(table: Readonly<Record<number, unknown>>, value: unknown): number | undefined {
  const key = valueForKey(table as Record<string, unknown>, value)
  return key === undefined ? undefined : Number(key)
}
