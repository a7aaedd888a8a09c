import { randomUUID } from 'node:crypto'
import { readFile, writeFile } from 'node:fs/promises'
import { release } from 'node:os'
import { join } from 'node:path'
import type { ServicesOperations } from '../../contract/desktop.ts'
import { questionLimit, request } from './request.ts'
import type { ServiceSettings } from './settings.ts'

/** Reports go to two properties of the account. */
const properties = [1, 2]

/** Tells one installation from another, and nothing else about it. */
async function clientId(dataFolder: string): Promise<string> {
  const path = join(dataFolder, 'client-id')
  const known = await readFile(path, 'utf8').catch(() => '')
  if (known) return known
  const made = randomUUID()
  await writeFile(path, made)
  return made
}

/** Sends anonymous usage reports, where the build names an account. Their fate is of no interest. */
export function analytics(
  settings: ServiceSettings['analytics'],
  dataFolder: string,
): Pick<ServicesOperations, 'track'> {
  let client: Promise<string> | undefined
  return {
    async track(report) {
      if (!settings.address) return
      client ??= clientId(dataFolder)
      const cid = await client
      for (const property of properties) {
        const tid = `UA-${settings.account}-${property}`
        const fields = { tid, cid, ua: `${process.platform} ${release()}`, ...report }
        const body = new URLSearchParams(fields)
        await request(settings.address, { method: 'POST', body, signal: AbortSignal.timeout(questionLimit) })
      }
    },
  }
}
