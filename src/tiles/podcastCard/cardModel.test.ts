/*
 * Checks what a podcast card says, through the two pure builders and without any store: first the
 * line of date and length, then the pictures and the progress. The fixtures are partial objects
 * cast to their types, holding just the fields that the builders read.
 */
import dayjs from 'dayjs'
import 'dayjs/locale/de'
import 'dayjs/locale/es'
import 'dayjs/locale/hu'
import 'dayjs/locale/ja'
import { expect, onTestFinished, test } from 'vitest'
import type { LatestEntry } from '../../schemas/latest'
import type { WatchingEntry } from '../../schemas/watchings'
import type { TileItem } from '../tileProps'
import { buildCardMeta, buildCardModel } from './cardModel'

/**
 * Noon in local time, in seconds; months count from 0, so 2 is March.
 */
const FIFTH_OF_MARCH = new Date(2024, 2, 5, 12).getTime() / 1000
const show = { _id: 'show', images: { logo: ' ', square: 'cover.jpg', widescreen: 'wide.jpg' } } as TileItem
const latest = { _id: 'nine', name: 'Nine' } as LatestEntry

// 3900 seconds read as 1h 5m. A release of 0, null or beyond the range of dates leaves out the day
// and its separator.
test.each([
  [FIFTH_OF_MARCH, '3900', 'Mar 5 · 1h 5m'],
  [0, '2700', '45m'],
  [1e20, '15:30', '15:30'],
  [null, '', ''],
])('released at %s and %s long reads "%s"', (releaseDate, duration, line) => {
  expect(buildCardMeta(releaseDate, duration)).toBe(line)
})

test.each([
  ['de', '5. März · 45m'],
  ['es', '5 de mar · 45m'],
  ['hu', 'márc 5. · 45m'],
  ['ja', '3月5日 · 45m'],
])('the date in the language "%s"', (language, line) => {
  dayjs.locale(language)
  // The locale is global to dayjs, so it goes back to English even when the expectation fails.
  onTestFinished(() => void dayjs.locale('en'))
  expect(buildCardMeta(FIFTH_OF_MARCH, '2700')).toBe(line)
})

test("the show's picture stands in for an episode without one", () => {
  const standIn = { showLogoUrl: 'cover.jpg', posterUrl: 'wide.jpg', posterIsFallback: true }
  expect(buildCardModel(show)).toMatchObject({ ...standIn, episode: undefined })
  expect(buildCardModel(show, latest)).toMatchObject(standIn)
  const pictured = { ...latest, images: { poster: 'own.jpg' } }
  expect(buildCardModel(show, pictured)).toMatchObject({ posterUrl: 'own.jpg', posterIsFallback: false })
})

// 150 of 600 gives 0.25, and 900 is capped at 1. Nothing heard, another episode's entry or another
// kind gives no fraction.
test.each([
  ['children', 'nine', 150, 0.25],
  ['children', 'nine', 900, 1],
  ['children', 'nine', 0, undefined],
  ['children', 'eight', 150, undefined],
  ['scalar', 'nine', 150, undefined],
])('an entry of kind "%s" with "%s" at %i s of 600 fills %s of the bar', (kind, _id, position, fraction) => {
  const watching = { _id: 'show', kind, children: [{ _id, position, duration: 600 }] } as WatchingEntry
  expect(buildCardModel(show, latest, watching).episode?.progressFraction).toBe(fraction)
})
