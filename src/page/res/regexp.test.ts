import { expect, test } from 'vitest'
import { regexp } from './regexp.ts'

test.each([
  ['jo.doe@mail.example.com', true, true],
  ['"a b"@example.com', true, false],
  ['jo@[10.0.0.1]', true, false],
  ['jo@example.c', false, true],
  ['j@example.com', true, false],
  ['jo |doe@example.com', false, true],
  ['jo@example', false, false],
])('%s', (address, email, registers) => {
  expect([regexp.email.test(address), regexp.register_email.test(address)]).toEqual([email, registers])
})

test('a user name has 4 to 20 characters without blanks', () => {
  const names = ['😀😀😀😀', 'abc', 'ab cd', 'a'.repeat(20), 'a'.repeat(21)]
  expect(names.map(regexp.usernameReg)).toEqual([true, false, false, true, false])
})
