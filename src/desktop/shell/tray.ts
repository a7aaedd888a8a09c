import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { createInterface } from 'node:readline'
import type { Tray, TrayEntry } from './shell.ts'

/** What the tray's program prints, a line each. `__id` counts the entries from 1. */
type Message = { type: 'ready' } | { type: 'clicked'; __id: number }

/** An icon file of Windows that holds this one PNG. */
export function toIco(png: Buffer): Buffer {
  const head = Buffer.from([0, 0, 1, 0, 1, 0, 0, 0, 0, 0, 1, 0, 32, 0, 0, 0, 0, 0, 22, 0, 0, 0])
  // Width and height; 0 stands for 256 and more.
  const sides = [16, 20].map((at) => png.readUInt32BE(at)).map((side) => (side < 256 ? side : 0))
  head.set(sides, 6)
  head.writeUInt32LE(png.length, 14)
  return Buffer.concat([head, png])
}

const item = (entry: TrayEntry, place: number) => ({
  __id: place + 1,
  title: entry === 'separator' ? '<SEPARATOR>' : entry.label,
  enabled: true,
})

/**
 * Shows the tray icon through a program of the package `systray2`. The package's own wrapper is passed by: it would
 * run a program of that name from the working folder. A tray that can't start costs one line on the console.
 */
export function openTray(program: string, iconFile: string, firstMenu: TrayEntry[]): Tray {
  let menu = firstMenu
  let isShown = false
  let complaint = ''
  const child = spawn(program, { windowsHide: true })
  const fail = (reason: string) => console.error(`There is no tray icon: ${reason}`)
  const ended = once(child, 'close').then(
    ([code]) => code && fail(complaint || `its program ended with ${code}.`),
    (error) => fail(error.message),
  )
  const send = (message: object) => child.stdin.write(`${JSON.stringify(message)}\n`)
  // Its end says why it doesn't listen.
  child.stdin.on('error', () => {})
  createInterface(child.stderr).on('line', (line) => {
    complaint = line.trim() || complaint
  })

  function show() {
    const png = readFileSync(iconFile)
    const icon = (process.platform === 'win32' ? toIco(png) : png).toString('base64')
    send({ icon, title: '', tooltip: 'Configurator', items: menu.map(item) })
    isShown = true
  }
  createInterface(child.stdout).on('line', (line) => {
    try {
      const message: Message = JSON.parse(line)
      if (message.type === 'ready') return show()
      const entry = menu[message.__id - 1]
      if (entry !== 'separator') entry?.onClick()
    } catch (error) {
      fail((error as Error).message)
      child.kill()
    }
  })

  return {
    setMenu(changed) {
      menu = changed
      if (!isShown) return
      for (const [place, entry] of menu.entries())
        if (entry !== 'separator') send({ type: 'update-item', item: item(entry, place), seq_id: -1 })
    },
    async close() {
      // Asked, it takes its icon away; on Windows that of a killed program stays until the pointer meets it.
      send({ type: 'exit' })
      const impatience = setTimeout(() => child.kill('SIGKILL'), 1000)
      await ended
      clearTimeout(impatience)
    },
  }
}
