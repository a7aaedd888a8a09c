/*
 * Hands a stub start info with one listed picture to the desktop connection, then looks up
 * addresses by device name.
 */
import { expect, test } from 'vitest'
import { connectDesktop } from '../../desktop.ts'
import { getKeyPath } from './getKeyPath.ts'

test('a device shows the picture that the company has of it', () => {
  const start = { pictures: { dev: '/company/dev/' }, devicePictures: ['Sky #75.png'] }
  connectDesktop({ desktop: {}, on: () => () => {}, start } as never)
  // Unescaped, the # would begin a URL fragment.
  expect(getKeyPath('Sky #75')).toBe('/company/dev/Sky%20%2375.png')
  expect(getKeyPath('Sky #75', 'gif')).toBeUndefined()
  expect(getKeyPath('Sky')).toBeUndefined()
})
