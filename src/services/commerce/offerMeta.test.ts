import { expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { setTranslations } from '../../base/app/texts/texts'
import type { ContentItem } from '../../base/schemas/contentItem'
import { buildPPVMeta } from './offerMeta'

const genre = (t: string, deutsch?: string) => [{ l: 'English', t }, ...(deutsch ? [{ l: 'Deutsch', t: deutsch }] : [])]
const genres = [[], genre('Crime', 'Krimi'), genre('Drama'), genre('Action')]

test.each([
  ['Movies', { released: '2019-05-01', genres, runtime: '95' }, '2019 · Krimi, Drama · 1h 35m'],
  ['Movies', { runtime: 120 }, '2h'],
  ['Movies', { runtime: 'an evening' }, 'an evening'],
  ['Movies', { runtime: 0 }, ''],
  ['Series', { seasons: [{ released: 2021 }], total_seasons: 1 }, '2021 · 1 Staffel'],
  ['Series', { total_seasons: 0 }, ''],
  ['Channels', { number: 7, genres }, 'Ch 7 · Krimi, Drama'],
])('an offer describes %s %o as "%s"', (_contentType, fields, details) => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  setTranslations([{ language: 'Deutsch', translations: { season: 'Staffel', seasons: 'Staffeln' } }])
  expect(buildPPVMeta({ _id: 'x', _contentType, ...fields } as ContentItem, 'Deutsch')).toBe(details)
})
