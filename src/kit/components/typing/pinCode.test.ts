import { expect, test } from 'vitest'
import { applyPinBackspace, applyPinDigit, applyPinText, normalizePin } from './pinCode'

test.each([
  ['12', undefined, '12  '],
  ['123456', undefined, '1234'],
  ['', 6, '      '],
])('the code "%s" in %s cells is "%s"', (code, length, cells) => expect(normalizePin(code, length)).toBe(cells))

test.each([
  ['12', '123', '123'],
  ['1234', '12345', '1234'],
  ['1234', '12345678', '5678'],
  ['1234', '56781234', '5678'],
  ['', '123456', '1234'],
])('after the text of the field has changed from "%s" to "%s", the code is "%s"', (before, text, code) =>
  expect(applyPinText(before, text, 4)).toBe(code),
)

test.each([
  ['', 0, '7', '7   ', 1],
  ['1234', 3, '9', '1239', 3],
  ['1234', 1, '90', '1934', 2],
  ['12', 2, 'x', '12', 2],
  ['12', 4, '5', '12', 4],
])('in "%s" at cell %i, typing %s gives "%s"', (code, index, typed, next, nextIndex) =>
  expect(applyPinDigit(code, index, typed)).toEqual({ code: next, nextIndex }),
)

test.each([
  ['1234', 3, '123 ', 2],
  ['12  ', 2, '12  ', 1],
  ['1234', 0, ' 234', 0],
])('in "%s", deleting at cell %i gives "%s"', (code, index, next, nextIndex) =>
  expect(applyPinBackspace(code, index)).toEqual({ code: next, nextIndex }),
)
