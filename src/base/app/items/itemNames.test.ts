/*
 * Checks the order in which a category gets its name: the translation in the viewer's language,
 * the first translation, the text for `categoryType`, then `customName`.
 */
import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { setTranslations } from '../texts/texts'
import { resolveTranslation } from './itemNames'

beforeEach(() => {
  setTranslations([{ language: 'Deutsch', translations: { favorites: 'Favoriten' } }])
  appStore.setState({ selectedLanguage: 'Deutsch' })
})

// In the third case the German entry exists but is empty. The English text isn't used then, and
// the name comes from `categoryType`.
test.each([
  [
    {
      translations: [
        { l: 'English', t: 'Drama' },
        { l: 'Deutsch', t: 'Schauspiel' },
      ],
    },
    'Schauspiel',
  ],
  [{ translations: [{ l: 'English', t: 'Drama' }] }, 'Drama'],
  [
    {
      translations: [
        { l: 'English', t: 'Drama' },
        { l: 'Deutsch', t: '' },
      ],
      categoryType: 'favorites',
    },
    'Favoriten',
  ],
  [{ translations: [], customName: 'Mine' }, 'Mine'],
  [{}, ''],
])('the name of %o is "%s"', (record, name) => {
  expect(resolveTranslation(record)).toBe(name)
})
