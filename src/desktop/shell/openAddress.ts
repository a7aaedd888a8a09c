import { spawn } from 'node:child_process'

const openers: Partial<Record<NodeJS.Platform, [string, ...string[]]>> = {
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
  darwin: ['open'],
}

/** A host name, with or without a port, needs no scheme. Addresses of other kinds could start programs. */
export function webAddress(address: string): string {
  const { protocol, href } = new URL(/^[a-z][\w+.-]*:(?!\d)/i.test(address) ? address : `https://${address}`)
  if (protocol !== 'https:' && protocol !== 'http:') throw new Error(`${address} is no web page.`)
  return href
}

/** Opens a web page in the system's browser. */
export async function openAddress(address: string): Promise<void> {
  const href = webAddress(address)
  const [program, ...words] = openers[process.platform] ?? ['xdg-open']
  spawn(program, [...words, href], { detached: true, stdio: 'ignore' })
    .on('error', (error) => console.error(`${href} could not be opened:`, error.message))
    .unref()
}
