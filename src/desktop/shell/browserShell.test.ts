import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { BrowserShell, findBrowser } from './browserShell.ts'

const browser = findBrowser()

test.runIf(browser)('the window takes its size, shows the page, hides, comes back and closes', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'browser-'))
  const asked: (string | undefined)[] = []
  const server = createServer((request, response) => {
    asked.push(request.url)
    response
      .writeHead(200, { 'Content-Type': 'text/html' })
      .end('<!doctype html><script>onresize = () => fetch("/size/" + innerWidth + "x" + innerHeight)</script>')
  }).listen(0, '127.0.0.1')
  await once(server, 'listening')
  const seen: string[] = []

  const window = await new BrowserShell(browser ?? '', folder, ['--headless=new']).openWindow({
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/page#token`,
    icon: '',
    background: '#121212',
    size: ({ width, height }) => ({ width: width - 100, height: height - 100 }),
    onShown: () => seen.push('shown'),
    onHidden: () => seen.push('hidden'),
    onClosed: () => seen.push('closed'),
  })
  // The headless display has 800 x 600 pixels.
  await vi.waitFor(() => expect(asked).toContain('/size/700x500'))
  await window.hide()
  await window.show()
  await window.close()
  expect(seen).toEqual(['hidden', 'shown', 'closed'])

  server.close()
  rmSync(folder, { recursive: true })
})
