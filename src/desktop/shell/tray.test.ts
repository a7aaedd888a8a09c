import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { openTray, toIco } from './tray.ts'

const root = join(import.meta.dirname, '../../..')
const icon = join(root, 'company/company_lintaver/APP.png')

test('a tray without its program costs one line, and nothing else', async () => {
  const lines = vi.spyOn(console, 'error').mockImplementation(() => {})
  const tray = openTray(join(root, 'no such program'), icon, [])
  tray.setMenu(['separator'])
  await tray.close()
  expect(lines.mock.calls).toEqual([[expect.stringMatching(/^There is no tray icon: .*ENOENT$/)]])
})

test('the icon for Windows names its one picture: size, length and place', () => {
  const png = readFileSync(icon)
  const ico = toIco(png)
  expect([ico.readUInt16LE(2), ico.readUInt16LE(4), ico[6], ico[7]]).toEqual([1, 1, 36, 36])
  const at = ico.readUInt32LE(18)
  expect(ico.subarray(at, at + ico.readUInt32LE(14))).toEqual(png)
})
