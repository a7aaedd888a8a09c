/** How a function acts from one of the four points of a key's travel on; two bits each in a slot's byte. */
const NEVER = 0
const ONCE = 1
const TO_NEXT = 2
const PAST_NEXT = 3

export const POINTS = 4

type Fields = readonly number[]

export const fieldsOf = (byte: number): number[] =>
  Array.from({ length: POINTS }, (_, point) => (byte >> (2 * point)) & 3)

export const byteOf = (fields: Fields): number =>
  fields.slice(0, POINTS).reduce((byte, field, point) => byte | (field << (2 * point)), 0)

/** The points that a bar covers from its own on; nothing where none starts. */
export function spanOf(fields: Fields, point: number): number {
  const field = fields[point] ?? NEVER
  if (field === NEVER) return 0
  if (field === ONCE || point === POINTS - 1) return 1
  return field === TO_NEXT ? 2 : 1 + spanOf(fields, point + 1)
}

/** The fields with a bar of that many points at a point; what it used to cover is free again. */
export function withSpan(fields: Fields, point: number, span: number): number[] {
  const covered = Math.max(1, spanOf(fields, point))
  const next = fields.map((field, at) => (at > point && at < point + covered - 1 ? NEVER : field))
  if (span <= 1) return next.with(point, span)
  for (let at = point; at < point + span - 2; at++) next[at] = PAST_NEXT
  next[point + span - 2] = TO_NEXT
  return next
}
