import { existsSync } from 'node:fs'
import { mkdir, rename } from 'node:fs/promises'
import { dirname } from 'node:path'
import { pathToFileURL } from 'node:url'
import { type Client, createClient } from '@libsql/client/sqlite3'
import type { LibSQLDatabase } from 'drizzle-orm/libsql'
import { drizzle } from 'drizzle-orm/libsql/sqlite3'
import { closeClient } from './closeClient.ts'
import { tables } from './schema.ts'
import { synchronise } from './synchronise.ts'

export type Connection = LibSQLDatabase & { $client: Client }

const codeOf = (error: unknown) => (error as { code?: string }).code ?? ''
const isBusy = (error: unknown) => /SQLITE_(BUSY|LOCKED)/.test(codeOf(error))
/** Otherwise the content may be sound: the disk is full, or the file belongs to somebody else. */
const isDamaged = (error: unknown) => /SQLITE_(CORRUPT|NOTADB|ERROR)/.test(codeOf(error))

/**
 * The library's connection commits nothing more once it has met a locked file, though its writes go on answering. So it
 * is given up then, before anything else may use it: one operation follows the other.
 */
function renewAfterLock(client: Client): Client {
  let last: Promise<unknown> = Promise.resolve()
  const inTurn =
    <Args extends unknown[], Answer>(operation: (...args: Args) => Promise<Answer>) =>
    (...args: Args) => {
      const answer = last
        .then(() => operation.apply(client, args))
        .catch((error) => {
          if (isBusy(error)) client.reconnect()
          throw error
        })
      last = answer.catch(() => {})
      return answer
    }
  return Object.assign(client, { execute: inTurn(client.execute), batch: inTurn(client.batch) })
}

/** Opens the file and brings its tables up to date. A damage in the middle of the file would only show later. */
async function open(path: string): Promise<Connection> {
  const client = renewAfterLock(createClient({ url: pathToFileURL(path).href, timeout: 2000 }))
  try {
    const { rows } = await client.execute('pragma quick_check(1)')
    if (rows[0]?.quick_check !== 'ok')
      throw Object.assign(new Error(String(rows[0]?.quick_check)), { code: 'SQLITE_CORRUPT' })
    await synchronise(client, tables)
  } catch (error) {
    await closeClient(client)
    throw error
  }
  return drizzle(client)
}

/** Opens the database; a damaged one is kept under another name, and a new one takes its place. */
export async function openDatabase(path: string): Promise<{ connection: Connection; keptAs?: string }> {
  await mkdir(dirname(path), { recursive: true })
  try {
    return { connection: await open(path) }
  } catch (error) {
    console.error('数据库 建立错误', (error as Error).message)
    if (isBusy(error)) throw new Error(`Another program is using the database ${path}. Close it and try again.`)
    if (!isDamaged(error)) throw new Error(`The database ${path} can't be opened: ${(error as Error).message}`)
  }

  const keptAs = `${path}.broken-${new Date()
    .toISOString()
    .replaceAll(/[^\dT]/g, '')
    .slice(0, 15)}`
  await rename(path, keptAs)
  // What an unfinished write left beside the old file must not be played into the new one.
  for (const rest of ['-journal', '-wal']) if (existsSync(path + rest)) await rename(path + rest, keptAs + rest)
  return { connection: await open(path), keptAs }
}
