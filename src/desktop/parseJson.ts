/**
 * Nothing for a text that is no JSON. A null is an absent field, as servers and columns mean it. Some servers begin with
 * a byte order mark.
 */
export function parseJson(text: string): unknown {
  try {
    const root = { value: JSON.parse(text.replace(/^\uFEFF/, '')) }
    dropNulls(root)
    return root.value
  } catch {
    return undefined
  }
}

/** Without a call for each level: one item that is nested too deeply would cost the whole list. */
function dropNulls(root: Record<string, unknown>): void {
  const records = [root]
  for (const record of records) {
    for (const name in record) {
      const value = record[name]
      if (value === null) delete record[name]
      else if (typeof value === 'object') records.push(value as Record<string, unknown>)
    }
  }
}
