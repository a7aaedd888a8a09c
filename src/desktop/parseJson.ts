/**
 * Nothing for a text that is no JSON. A null is an absent field, as servers and columns mean it. Some servers begin with
 * a byte order mark.
 */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text.replace(/^\uFEFF/, ''), (_, value) => value ?? undefined)
  } catch {
    return undefined
  }
}
