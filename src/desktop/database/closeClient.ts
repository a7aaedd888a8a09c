import { setImmediate as nextTurn } from 'node:timers/promises'
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import type { Client } from '@libsql/client/sqlite3'

/** The library holds its file until every used statement has been collected, and Windows moves no file that is held. */
export async function closeClient(client: Client): Promise<void> {
  client.close()
  setFlagsFromString('--expose-gc')
  await nextTurn()
  runInNewContext('gc()')
  await nextTurn()
}
