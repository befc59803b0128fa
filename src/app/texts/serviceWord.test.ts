import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { serviceWord } from './serviceWord'
import { setTranslations } from './texts'

test.each([
  ['active', 'Aktiv'],
  ['24 Hour', '24 Stunden'],
  ['Frozen Solid', 'Frozen Solid'],
  ['', ''],
])('"%s" reads "%s" where the operator translates some words', (word, text) => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  setTranslations([{ language: 'Deutsch', translations: { active: 'Aktiv', '24_hour': '24 Stunden' } }])
  expect(serviceWord(word)).toBe(text)
})
