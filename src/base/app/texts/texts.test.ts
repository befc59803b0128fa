import { beforeEach, expect, test } from 'vitest'
import deutsch from '../../../../demo/data/translations/Deutsch.json'
import demo from '../../../../demo/data/translations/English.json'
import { appStore } from '../stores/appStore'
import { FALLBACK_TEXTS } from './fallbackTexts'
import { getLanguage, getTranslation, setTranslations, textsVersionStore } from './texts'

const english = { language: 'English', translations: { back: 'Back', tv_guide: 'TV Guide', empty: '' } }
const german = {
  language: 'Deutsch',
  translations: { _language: 'Deutsch', back: 'Zurück', empty: '', last_use: 'Zuletzt' },
}

beforeEach(() => setTranslations([english, german]))

test.each([
  ['English', 'TV Guide', 'TV Guide'],
  ['Deutsch', 'back', 'Zurück'],
  ['Deutsch', 'BACK', 'Zurück'],
  ['Deutsch', 'TV Guide', 'tv_guide!'],
  ['Deutsch', 'empty', 'empty!'],
  ['Deutsch', 'constructor', 'constructor!'],
  ['Deutsch', 'Last Use', 'Zuletzt'],
  ['English', 'Last Use', 'Last used'],
  ['Français', 'back', 'Back'],
  ['Français', 'empty', ''],
  ['Français', 'close', 'close!'],
  ['Deutsch', undefined, ''],
])('in %s, the text of %s is "%s"', (selectedLanguage, key, text) => {
  appStore.setState({ selectedLanguage })
  expect(getTranslation(key)).toBe(text)
})

test('new tables and another language take effect immediately', () => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  setTranslations([])
  expect(getTranslation('back')).toBe('Missing language: Deutsch')
  setTranslations([english, german])
  expect(getTranslation('back')).toBe('Zurück')
  appStore.setState({ selectedLanguage: 'English' })
  expect(getTranslation('back')).toBe('Back')
  expect([getLanguage('Deutsch'), getLanguage('English'), getLanguage('Français')]).toEqual([
    'Deutsch',
    undefined,
    undefined,
  ])
})

test('only other texts for the selected language make the pages re-render', () => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  const { version } = textsVersionStore.getState()
  setTranslations([structuredClone(german)])
  expect(textsVersionStore.getState().version).toBe(version)
  setTranslations([{ ...german, translations: { back: 'Retour' } }])
  expect(textsVersionStore.getState().version).toBe(version + 1)
})

test('if both the selected and the default language are missing, another one is used', () => {
  setTranslations([{ language: 'Nederlands', translations: { back: 'Terug' } }])
  appStore.setState({ selectedLanguage: 'Deutsch' })
  expect(getTranslation('back')).toBe('Terug')
})

// New texts belong in `FALLBACK_TEXTS` and in the demo's German, not in the demo's English.
test('new texts have a fallback, and a German translation in the demo', () => {
  expect(
    Object.keys(demo.language),
    'a new text belongs in fallbackTexts.ts; after removing one, lower this',
  ).toHaveLength(619)
  expect(Object.keys(FALLBACK_TEXTS).filter(key => key in demo.language || !(key in deutsch.language))).toEqual([])
})
