import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { expect, test } from 'vitest'
import { img } from './img.ts'

test('every address of the index has its picture, and every picture an address', () => {
  const addresses = Object.values(img).flatMap((entry) => (typeof entry === 'string' ? entry : Object.values(entry)))
  const folder = new URL('./img/', import.meta.url)
  const pictures = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.svg'))
  expect(addresses.map((address) => fileURLToPath(address)).sort()).toEqual(
    pictures.map((name) => fileURLToPath(new URL(name, folder))).sort(),
  )
})
