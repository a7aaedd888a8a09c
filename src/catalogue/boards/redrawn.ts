/** A drawing with some of its keys replaced, one change after the other. Keys that it lacks are an error. */
export const redrawn = (drawing: string, ...changes: [keys: string, others: string][]): string =>
  changes.reduce((drawn, [keys, others]) => {
    if (!drawn.includes(keys)) throw new Error(`The drawing has no "${keys}":${drawn}`)
    return drawn.replace(keys, others)
  }, drawing)
