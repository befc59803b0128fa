import { expect, test } from 'vitest'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { portraitPoster } from './head/portraitPoster'
import { portraitCast } from './lists/portraitCast'
import { portraitTexts } from './texts/portraitTexts'

const page = (type: string, item: object, seasonIndex = 0) => ({ type, item: item as DetailsItem, seasonIndex })

const series = { images: { background: 'wide' }, seasons: [{ images: { poster: 'first' } }, {}] }

test.each([
  [page('Movie', { images: { poster: 'tall', background: 'wide' } }), { imageUrl: 'tall' }],
  [page('Movie', { images: { poster: '', background: 'wide' } }), { imageUrl: 'wide', blur: 30 }],
  [page('Seasons', series), { imageUrl: 'first' }],
  [page('Seasons', series, 1), { imageUrl: 'wide', blur: 30 }],
  [page('Program', { program: { r: 'tall', m: 'wide' } }), { imageUrl: 'tall' }],
  [page('Recording', { program: { m: 'wide' } }), { imageUrl: 'wide', blur: 30 }],
  [page('Movie', {}), undefined],
  [page('Music', { images: { poster: 'tall' } }), undefined],
])('the poster of %j is %j', (subject, poster) => {
  expect(portraitPoster(subject)).toEqual(poster)
})

const translations = [
  { l: 'English', t: 'First' },
  { l: 'Deutsch', t: '' },
]

test.each([
  [page('Movie', { translations }), 'Dansk', 'First'],
  [page('Movie', { translations }), 'Deutsch', ''],
  [page('Seasons', { seasons: [{}, { translations }] }, 1), 'Deutsch', 'First'],
  [page('Recording', { translations, program: { d: 'On air' } }), 'English', 'On air'],
])('the description of %j in %s is "%s"', (subject, language, text) => {
  expect(portraitTexts(subject, language).text).toBe(text)
})

const film = (...actors: object[]) => page('Movie', { _contentType: 'Movies', actors })
const program = (...ac: object[]) => page('Program', { program: { mt: { cr: { ac } } } })

test.each([
  [film({ image: 'a' }, {}), 2, 0],
  [film({ image: '' }, { image: 'b' }), 0, 2],
  [program({ name: 'Ann' }), 1, 0],
  [program({ photo: null }, { photo: 'b' }), 0, 2],
])('the cast of %j is shown as %i photos and %i names', (subject, portraits, names) => {
  const { photoEntries, nameEntries } = portraitCast(subject)
  expect([photoEntries.length, nameEntries.length]).toEqual([portraits, names])
})
