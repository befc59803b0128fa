import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { setTranslations } from './texts'
import { translateServiceTerm } from './translateServiceTerm'

test.each([
  ['active', 'Aktiv'],
  ['Credit Card', 'Kreditkarte'],
  ['Frozen Solid', 'Frozen Solid'],
  ['', ''],
])('the term "%s" is shown as "%s"', (term, text) => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  setTranslations([{ language: 'Deutsch', translations: { active: 'Aktiv', credit_card: 'Kreditkarte' } }])
  expect(translateServiceTerm(term)).toBe(text)
})
