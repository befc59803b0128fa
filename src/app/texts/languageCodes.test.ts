import { expect, test } from 'vitest'
import { getLanguageCodeSafe } from './languageCodes'

test.each([
  ['German', 'de'],
  ['dEUTSCH', 'de'],
  ['中文', 'zh'],
  ['Klingon', ''],
  ['', ''],
  [undefined, ''],
])('the code of the language %s is "%s"', (name, code) => {
  expect(getLanguageCodeSafe(name)).toBe(code)
})
