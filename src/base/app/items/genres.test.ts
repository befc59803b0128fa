/*
 * Checks the label of a single genre, the options of the genre filter, and that choosing an option
 * finds the matching channels. The filter tests first set the texts and the selected language,
 * because the functions read both from shared state rather than from parameters.
 */
import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { setTranslations } from '../texts/texts'
import { filterChannelsByGenre, getCorrectGenres, getGenreLabel } from './genres'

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
])('the label of genre %o is "%s"', (genre, label) => {
  expect(getGenreLabel(genre, 'Deutsch')).toBe(label)
})

test("the genre filter offers each genre once, in the viewer's language, and finds its channels", () => {
  setTranslations([{ language: 'Deutsch', translations: { all_genres: 'Alle' } }])
  appStore.setState({ selectedLanguage: 'Deutsch' })
  // "krimi" and "Krimi" merge into one option, and "Drama" comes from `translated` because `t` is
  // empty. "News" is in another language and "Text" is a plain string, so neither becomes an
  // option.
  const genres = [
    [{ t: 'krimi' }],
    [{ t: 'Krimi' }],
    { t: [], translated: [{ l: 'Deutsch', t: 'drama' }] },
    [{ l: 'English', t: 'News' }],
    'Text',
  ]
  const channels = genres.map(genre => ({ genres: [genre] }))
  expect(getCorrectGenres({ categories: [{ items: [...channels, {}] }, {}] })).toEqual(['Alle', 'Krimi', 'Drama'])
  expect(filterChannelsByGenre(channels, 'Krimi')).toEqual(channels.slice(0, 2))
  expect(filterChannelsByGenre(channels, 'Drama')).toEqual([channels[2]])
  expect(getCorrectGenres({})).toEqual(['Alle'])
})

test('the genre filter finds its channels even if the language changes the first letter when it is capitalised', () => {
  setTranslations([{ language: 'Türkçe', translations: { all_genres: 'Tümü' } }])
  appStore.setState({ selectedLanguage: 'Türkçe', selectedLanguageCode: 'tr' })
  // In Turkish, "i" is capitalised as "İ", so the option differs from the stored "ilişki" and must
  // still match it.
  const channels = ['ilişki', 'İlişki', 'spor'].map(t => ({ genres: [[{ l: 'Türkçe', t }]] }))
  expect(getCorrectGenres({ categories: [{ items: channels }] })).toEqual(['Tümü', 'İlişki', 'Spor'])
  expect(filterChannelsByGenre(channels, 'İlişki')).toEqual(channels.slice(0, 2))
})
