/** What the page's storage holds under a key, as JSON. What can't be read counts as absent. */
export function storedValue(key: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? '')
  } catch {
    return undefined
  }
}
