import { expect, test } from 'vitest'
import { foldText, foldTextLike, matchesIgnoringSpaces } from './foldText'

test.each([
  ['1. FC Köln', '1. fc koln'],
  ['Málaga'.normalize('NFD'), 'malaga'],
  ['Große Straße', 'grosse strasse'],
  ['Łódź Ørsted Ærø Đà Nẵng', 'lodz orsted aero da nang'],
  ['İstanbul Iğdır', 'istanbul igdir'],
  ['Άνοιξη Ёлка Мой', 'ανοιξη елка мой'],
  // Without their signs these would be other words.
  ['हिन्दी ที่ שלום', 'हिन्दी ที่ שלום'],
])('%s is searched as "%s"', (text, plain) => {
  expect(foldText(text)).toBe(plain)
})

test.each([
  ['suedwest', 'Südwest', true],
  ['sudwest', 'Südwest', true],
  ['oesterreich', 'ÖSTERREICH'.normalize('NFD'), true],
  ['samuel', 'Samuel für Große', true],
  ['el', 'Samuel', true],
  ['blue', 'Blau über Grün', false],
])('who types "%s" finds "%s": %s', (typed, text, isFound) => {
  expect(foldTextLike(foldText(typed), text).includes(foldText(typed))).toBe(isFound)
})

test.each([
  ['sat 1', 'SAT.1', true],
  ['tv2', 'Regio TV 2', true],
  ['zdf neo', 'ZDFneo', true],
  ['heart', 'The Arts', false],
  ['. ', 'SAT.1', false],
])('"%s" is another spelling of %s: %s', (typed, name, isSame) => {
  expect(matchesIgnoringSpaces(typed, foldText(name))).toBe(isSame)
})
