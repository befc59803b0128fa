import { beforeEach, expect, test } from 'vitest'
import { getLanguageCodeSafe } from './languageCodes'
import { appStore } from './stores/appStore'
import { getLanguage, getTranslation, setTranslations } from './texts'
import { getTrackLanguageLabel } from './trackLanguage'

const english = { language: 'English', translations: { back: 'Back', tv_guide: 'TV Guide', empty: '' } }
const german = { language: 'Deutsch', translations: { _language: 'Deutsch', back: 'Zurück', empty: '' } }

beforeEach(() => setTranslations([english, german]))

test.each([
  ['English', 'TV Guide', 'TV Guide'],
  ['Deutsch', 'back', 'Zurück'],
  ['Deutsch', 'BACK', 'Zurück'],
  ['Deutsch', 'TV Guide', 'tv_guide!'],
  ['Deutsch', 'empty', 'empty!'],
  ['Deutsch', 'constructor', 'constructor!'],
  ['Français', 'back', 'Back'],
  ['Français', 'empty', ''],
  ['Français', 'close', 'close!'],
  ['Deutsch', undefined, ''],
])('in %s, the text of %s is "%s"', (selectedLanguage, key, text) => {
  appStore.setState({ selectedLanguage })
  expect(getTranslation(key)).toBe(text)
})

test('new tables and another language show at once', () => {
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

test.each([
  ['en-US', [], undefined, 'English'],
  [' EN ', [], undefined, 'English'],
  ['pt_BR', [], undefined, 'Português'],
  ['ger', [], 'Surround', 'Deutsch (Surround)'],
  ['und', ['', ' Commentary '], 'Stereo', 'Commentary'],
  ['qaa', [' '], undefined, 'qaa'],
  [undefined, undefined, undefined, ''],
])('a track in %s is called by its language, else by its label', (code, fallbacks, qualifier, label) => {
  expect(getTrackLanguageLabel(code, fallbacks, qualifier)).toBe(label)
})
