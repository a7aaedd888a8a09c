import { expect, test } from 'vitest'
import { webAddress } from './openAddress.ts'

test.each([
  ['example.com/a', 'https://example.com/a'],
  ['example.com:8443/a?next=http://b', 'https://example.com:8443/a?next=http://b'],
  ['http://example.com', 'http://example.com/'],
])('%s is the web page %s', (address, page) => expect(webAddress(address)).toBe(page))

test.each(['file:///etc/passwd', 'javascript:alert(1)', 'ms-settings:display', ''])('"%s" is no web page', (address) =>
  expect(() => webAddress(address)).toThrow(),
)
