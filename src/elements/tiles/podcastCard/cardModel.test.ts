import dayjs from 'dayjs'
import 'dayjs/locale/de'
import 'dayjs/locale/es'
import 'dayjs/locale/hu'
import 'dayjs/locale/ja'
import { expect, onTestFinished, test } from 'vitest'
import type { LatestEntry } from '../../../base/schemas/latest'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import type { TileItem } from '../props'
import { buildCardMeta, buildCardModel } from './cardModel'

const FIFTH_OF_MARCH = new Date(2024, 2, 5, 12).getTime() / 1000
const show = { _id: 'show', images: { logo: ' ', square: 'cover.jpg', widescreen: 'wide.jpg' } } as TileItem
const latest = { _id: 'nine', name: 'Nine' } as LatestEntry

test.each([
  [FIFTH_OF_MARCH, '3900', 'Mar 5 · 1h 5m'],
  [0, '2700', '45m'],
  [1e20, '15:30', '15:30'],
  [null, '', ''],
])('an episode released at %s with the duration %s has the meta line "%s"', (releaseDate, duration, line) => {
  expect(buildCardMeta(releaseDate, duration)).toBe(line)
})

test.each([
  ['de', '5. März · 45m'],
  ['es', '5 de mar · 45m'],
  ['hu', 'márc 5. · 45m'],
  ['ja', '3月5日 · 45m'],
])('in the language "%s" the meta line reads "%s"', (language, line) => {
  dayjs.locale(language)
  onTestFinished(() => void dayjs.locale('en'))
  expect(buildCardMeta(FIFTH_OF_MARCH, '2700')).toBe(line)
})

test("an episode without an image gets the show's", () => {
  const fallback = { showLogoUrl: 'cover.jpg', posterUrl: 'wide.jpg', posterIsFallback: true }
  expect(buildCardModel(show)).toMatchObject({ ...fallback, episode: undefined })
  expect(buildCardModel(show, latest)).toMatchObject(fallback)
  const withPoster = { ...latest, images: { poster: 'own.jpg' } }
  expect(buildCardModel(show, withPoster)).toMatchObject({ posterUrl: 'own.jpg', posterIsFallback: false })
})

test.each([
  ['children', 'nine', 150, 0.25],
  ['children', 'nine', 900, 1],
  ['children', 'nine', 0, undefined],
  ['children', 'eight', 150, undefined],
  ['scalar', 'nine', 150, undefined],
])(
  'a watchlist entry of kind "%s" for the episode "%s" at %i of 600 s gives the progress %s',
  (kind, _id, position, fraction) => {
    const watching = { _id: 'show', kind, children: [{ _id, position, duration: 600 }] } as WatchingEntry
    expect(buildCardModel(show, latest, watching).episode?.progressFraction).toBe(fraction)
  },
)
