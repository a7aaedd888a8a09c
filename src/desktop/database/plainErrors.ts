type Operation = (...values: unknown[]) => Promise<unknown>

const rootCause = (error: Error): Error => (error.cause instanceof Error ? rootCause(error.cause) : error)

/** The operations of an object that works on the database: what goes wrong is told in plain words, not in a query. */
export const withPlainErrors = <Operations extends object>(operations: Operations): Operations =>
  Object.fromEntries(
    Object.entries(operations)
      .filter((entry): entry is [string, Operation] => typeof entry[1] === 'function')
      .map(([name, operation]) => [
        name,
        (...values: unknown[]) =>
          operation(...values).catch((error: Error) => {
            const cause = rootCause(error)
            throw cause === error ? error : new Error(`The database can't do that: ${cause.message}`)
          }),
      ]),
  ) as Operations
