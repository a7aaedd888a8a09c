import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

const file = (dataFolder: string) => join(dataFolder, 'instance.json')

/** Leaves word of the running instance for a second start; only this user may read it, as the address holds the token. */
export async function announceInstance(dataFolder: string, address: string): Promise<void> {
  try {
    await mkdir(dataFolder, { recursive: true, mode: 0o700 })
    await writeFile(file(dataFolder), JSON.stringify({ address, pid: process.pid }), { mode: 0o600 })
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException
    const isDenied = code === 'EACCES' || code === 'EPERM'
    const owner = isDenied ? ", or make yourself its owner: it may be root's after a start with sudo" : ''
    throw new Error(`Can't write to ${dataFolder} (${code}). Name another folder in CONFIGURATOR_DATA${owner}.`)
  }
}

/** Brings the window of the running instance to the front. Answers its address, or nothing when there is none. */
export async function showInstance(dataFolder: string): Promise<string | undefined> {
  try {
    const { address } = JSON.parse(await readFile(file(dataFolder), 'utf8')) as { address: string }
    const { origin, hash } = new URL(address)
    const answer = await fetch(`${origin}/show`, {
      method: 'POST',
      headers: { Authorization: hash.slice(1) },
      signal: AbortSignal.timeout(2000),
    })
    return answer.status === 204 ? address : undefined
  } catch {
    return undefined
  }
}
