import { expect, test } from 'vitest'
import { foldText, foldTextForQuery, matchesIgnoringSpaces } from './foldText'

test.each([
  ['1. FC Köln', '1. fc koln'],
  ['Málaga'.normalize('NFD'), 'malaga'],
  ['Große Straße', 'grosse strasse'],
  ['Łódź Ørsted Ærø Đà Nẵng', 'lodz orsted aero da nang'],
  ['İstanbul Iğdır', 'istanbul igdir'],
  ['Άνοιξη Ёлка Мой', 'ανοιξη елка мой'],
  // Hindi, Thai and Hebrew texts stay as they are.
  ['हिन्दी ที่ שלום', 'हिन्दी ที่ שלום'],
])('%s is folded to "%s"', (text, folded) => {
  expect(foldText(text)).toBe(folded)
})

test.each([
  ['suedwest', 'Südwest', true],
  ['sudwest', 'Südwest', true],
  ['oesterreich', 'ÖSTERREICH'.normalize('NFD'), true],
  ['samuel', 'Samuel für Große', true],
  ['el', 'Samuel', true],
  ['blue', 'Blau über Grün', false],
])('the query "%s" finds "%s": %s', (query, text, isFound) => {
  expect(foldTextForQuery(foldText(query), text).includes(foldText(query))).toBe(isFound)
})

test.each([
  ['sat 1', 'SAT.1', true],
  ['tv2', 'Regio TV 2', true],
  ['zdf neo', 'ZDFneo', true],
  ['heart', 'The Arts', false],
  ['. ', 'SAT.1', false],
])('"%s" is found in %s: %s', (query, name, isFound) => {
  expect(matchesIgnoringSpaces(query, foldText(name))).toBe(isFound)
})
