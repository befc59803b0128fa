import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { setTranslations } from './texts'
import { translateServiceTerm } from './translateServiceTerm'

test.each([
  ['active', 'Aktiv'],
  ['Credit Card', 'Kreditkarte'],
  ['Frozen Solid', 'Frozen Solid'],
  ['', ''],
])('"%s" reads "%s" where the operator translates some words', (word, text) => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  setTranslations([{ language: 'Deutsch', translations: { active: 'Aktiv', credit_card: 'Kreditkarte' } }])
  expect(translateServiceTerm(word)).toBe(text)
})
