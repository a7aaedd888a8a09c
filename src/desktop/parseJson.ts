/** Nothing for a text that is no JSON. A null is an absent field, as servers and columns mean it. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text, (_, value) => value ?? undefined)
  } catch {
    return undefined
  }
}
