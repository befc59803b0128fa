import { beforeEach, expect, test } from 'vitest'
import { getCorrectGenres, getGenreLabel } from './genres'
import { resolveTranslation } from './itemNames'
import { appStore } from './stores/appStore'
import { setTranslations } from './texts'

beforeEach(() => {
  setTranslations([{ language: 'Deutsch', translations: { favorites: 'Favoriten', all_genres: 'Alle' } }])
  appStore.setState({ selectedLanguage: 'Deutsch' })
})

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
])('%o is called "%s"', (record, name) => {
  expect(resolveTranslation(record)).toBe(name)
})

test.each([
  ['Drama', 'Drama'],
  [
    [
      { l: 'English', t: 'Drama' },
      { l: 'Deutsch', t: '' },
    ],
    'Drama',
  ],
  [{ translated: [{ language: 'Deutsch', genre: 'Krimi' }] }, 'Krimi'],
  [{ t: [], translated: [{ l: 'Deutsch', t: 'Krimi' }] }, ''],
  [null, ''],
])('the genre %o is called "%s"', (genre, label) => {
  expect(getGenreLabel(genre, 'Deutsch')).toBe(label)
})

test('the genre filter offers each genre once, in the language of the viewer', () => {
  const genres = [
    [{ t: 'krimi' }],
    [{ t: 'Krimi' }],
    { t: [], translated: [{ l: 'Deutsch', t: 'drama' }] },
    [{ l: 'English', t: 'News' }],
    'Text',
  ]
  expect(getCorrectGenres({ categories: [{ items: [{ genres }, {}] }, {}] })).toEqual(['Alle', 'Krimi', 'Drama'])
  expect(getCorrectGenres({})).toEqual(['Alle'])
})
