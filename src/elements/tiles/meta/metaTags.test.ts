/*
 * Checks the plain functions behind the rows of facts with tables of cases: which tags a subject
 * gets and in which order, and which text describes it in a language. Viewer and language are
 * passed in directly, so no component is rendered.
 */
import { expect, test } from 'vitest'
import { getTitleAndDescription } from './description'
import { metaTags } from './metaTags'

const parental = { rating: '12', ratings: [{ iso3: 'USA', rating: 'PG' }] }
/**
 * The season has no year but its own rating, so the `Seasons` case shows `8` instead of `7.5` and
 * skips the year.
 */
const item = { released: 2023, runtime: 95, rating: 7.5, parental, seasons: [{ released: null, rating: '8' }] }
/**
 * Local time, with a zero-based month: 2 is March.
 */
const at = (hour: number) => new Date(2024, 2, 5, hour).getTime() / 1000

test.each([
  [{ type: 'Movies', item }, ['2023', '1h:35m', '7.5', '12', 'PG']],
  [{ type: 'Seasons', item }, ['1h:35m', '8', '12', 'PG']],
  [{ type: 'Movie', item: { runtime: 0, rating: 0, released: '' } }, []],
  [{ type: 'Podcasts', item }, []],
  [{ type: 'Channels', item, program: { s: at(20), e: at(21) } }, ['Mar 5, 2024 20:00 - 21:00']],
  [{ type: 'Recording', item: { program: { s: at(20) } } }, ['Mar 5, 2024 20:00 - ']],
])('%j has the tags %j', (subject, labels) => {
  expect(metaTags(subject, { clock: 'HH:mm', country: 'USA' }).map(({ label }) => label)).toEqual(labels)
})

const translations = [{ l: 'Deutsch', t: 'Text' }]
/**
 * The second season has no translations, so index 1 falls through to the tagline.
 */
const title = { _id: 'a', translations, tagline: 'Short', seasons: [{ translations }, {}] }

test.each([
  [{ type: 'Movies' }, 'Deutsch', 'Text'],
  [{ type: 'Movies' }, 'English', 'Short'],
  [{ type: 'Series', seasonIndex: 0 }, 'English', 'Text'],
  [{ type: 'Series', seasonIndex: 1 }, 'Deutsch', 'Short'],
  [{ type: 'Channels' }, 'Deutsch', ''],
])('%o is described in %s as "%s"', (subject, language, text) => {
  expect(getTitleAndDescription({ ...subject, item: title }, language).description).toBe(text)
})
