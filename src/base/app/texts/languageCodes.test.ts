import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { getLanguageCodeSafe } from './languageCodes'

test.each([
  ['German', 'de'],
  ['dEUTSCH', 'de'],
  ['中文', 'zh'],
  ['Português (Brasil)', 'pt'],
  ['Klingon', ''],
  ['', ''],
  [undefined, ''],
])('the code of the language %s is "%s"', (name, code) => {
  appStore.getState().setApplication({ settings: { languages: [{ name: 'Português (Brasil)', code: 'pt' }] } })
  expect(getLanguageCodeSafe(name)).toBe(code)
})
