import { expect, test } from 'vitest'
import { applyTypedKey } from './applyTypedKey'

const lower = { isUpperCase: false }
const upper = { isUpperCase: true }
const short = { isUpperCase: false, maxLength: 10 }

test.each([
  ['nam', 'e', lower, 'name'],
  ['', '________', lower, ' '],
  ['a', 'b', upper, 'aB'],
  ['me@mail', '.com', upper, 'me@mail.COM'],
  ['name', 'del', lower, 'nam'],
  ['', 'del', lower, ''],
  ['hi 👋', 'del', lower, 'hi '],
  ['name', 'clear', lower, ''],
  ['123456789', 'a', short, '123456789a'],
  ['123456789a', 'a', short, '123456789a'],
  ['123456789a', '________', short, '123456789a'],
  ['123456789a', 'del', short, '123456789'],
  // The text before the press is measured, so that ".com" isn't cut off.
  ['1234567', '.com', short, '1234567.com'],
])('"%s" and the key "%s" with %o make "%s"', (text, key, rules, result) => {
  expect(applyTypedKey(text, key, rules)).toBe(result)
})
