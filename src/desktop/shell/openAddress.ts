import { spawn } from 'node:child_process'

const openers: Partial<Record<NodeJS.Platform, [string, ...string[]]>> = {
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
  darwin: ['open'],
}

/** Opens a web page in the system's browser. Other addresses could start programs. */
export async function openAddress(address: string): Promise<void> {
  const { protocol, href } = new URL(address)
  if (protocol !== 'https:' && protocol !== 'http:') throw new Error(`${address} is no web page.`)
  const [program, ...words] = openers[process.platform] ?? ['xdg-open']
  spawn(program, [...words, href], { detached: true, stdio: 'ignore' })
    .on('error', (error) => console.error(`${href} could not be opened:`, error.message))
    .unref()
}
