import { expect, test, vi } from 'vitest'
import { relativeTime } from './relativeTime.ts'

vi.mock('../../../res/string/language.ts', () => ({ currentLanguage: () => '英语' }))

const now = Date.UTC(2024, 5, 15)

test.each([
  // The server's clock may be ahead.
  [Date.UTC(2024, 5, 16), 'this minute'],
  [now - 3_599_000, '59 minutes ago'],
  [now - 3_600_000, '1 hour ago'],
  // Not yesterday.
  [Date.UTC(2024, 5, 13, 22), '1 day ago'],
  [Date.UTC(2024, 5, 12), '3 days ago'],
  [Date.UTC(2021, 0, 1), '3 years ago'],
  [undefined, ''],
])('%s reads "%s"', (at, text) => expect(relativeTime(at, now)).toBe(text))
