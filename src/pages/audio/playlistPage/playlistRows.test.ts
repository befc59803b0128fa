import { beforeAll, expect, test, vi } from 'vitest'
import { setTranslations } from '../../../base/app/texts/texts'
import type { PlaylistUnitRow } from '../../../services/playlists/hydration'
import {
  metaLineOf,
  parallaxFrame,
  pickStartRow,
  relativeTimeLabel,
  rowRemoveScopeName,
  rowSaveTarget,
} from './playlistRows'

beforeAll(() =>
  setTranslations([{ language: 'English', translations: { albums: 'Albums', left: 'left', updated_today: 'today' } }]),
)

const seasons = [
  { number: 1, episodes: [{ _id: 'e1' }] },
  { number: 2, episodes: [{ _id: 'e2' }] },
]
const row = (fields: object) =>
  ({
    ...{ id: 'so1', type: 'Albums', title: 'Song', durationSec: 200, sources: [] },
    parent: { _id: 'al1', name: 'Bus' },
    ...fields,
  }) as unknown as PlaylistUnitRow
const episode = (...sources: object[]) =>
  row({
    ...{ id: 'e2', type: 'Series', parent: { _id: 's1', name: 'Ferry', seasons } },
    sources: sources.map(source => ({ origin: 'group', ...source })),
  })

test.each([
  [{ progress: 0.25 }, 'Albums · 2m 30s left'],
  [{ metaScope: 'Bus', progress: 1, remainingSec: 0 }, 'Albums · Bus · 3m 20s'],
  [{ durationSec: 0 }, 'Albums'],
])('the meta line of a row with %o is "%s"', (fields, line) => expect(metaLineOf(row(fields))).toBe(line))

test('playback starts with the first row that is already paid for, and when shuffled with any such row', () => {
  const unpaid = { _id: 'al2', upsell: true }
  const rows = [row({ id: 'a', parent: unpaid }), row({ id: 'b' }), row({ id: 'c' }), row({ id: 'd', parent: unpaid })]
  const startedIds = (isShuffled: boolean) =>
    new Set(Array.from({ length: 99 }, () => pickStartRow(rows, isShuffled)?.id))
  expect([startedIds(false), startedIds(true)]).toEqual([new Set('b'), new Set('bc')])
  expect(pickStartRow(rows.slice(0, 1), true)?.id).toBe('a')
})

test('episodes of series and lessons are saved and removed in groups, whose names are shown', () => {
  const film = row({ id: 'm1', type: 'Movies', parent: { _id: 'm1', name: 'Tide' } })
  const lesson = row({ id: 'l1', type: 'Courses', parent: { _id: 'co1', name: 'Bread' } })
  expect([row({}), film, lesson, episode()].map(rowSaveTarget)).toEqual([
    { payload: { type: 'Albums', id: 'al1', subId: 'so1' } },
    { payload: { type: 'Movies', id: 'm1' } },
    { payload: { type: 'Courses', id: 'co1', all: true }, groupName: 'Bread' },
    { payload: { type: 'Series', id: 's1', season: 2 }, groupName: 'Ferry S2' },
  ])
  const scopes = [
    episode({ season: 2 }),
    episode({ season: 2 }, { all: true }),
    episode({ season: 1 }, { season: 2 }),
    episode({ origin: 'single' }),
    row({ sources: [{ origin: 'group', all: true }] }),
  ]
  expect(scopes.map(rowRemoveScopeName)).toEqual(['Ferry S2', 'Ferry', 'Ferry', undefined, undefined])
})

test('the covers scroll at half the speed, and the bar appears when the buttons have scrolled out of sight', () => {
  const frame = (offset: number) =>
    parallaxFrame({ offset, collageHeight: 248, pinnedTop: 48, pinThreshold: 300, fadeBand: 40 })
  expect(frame(-20)).toEqual(frame(0))
  expect(frame(100)).toEqual({ imageTranslateY: -50, imageOpacity: 0.5, pinnedOpacity: 0 })
  expect([frame(320).pinnedOpacity, frame(999).pinnedOpacity]).toEqual([0.5, 1])
})

test('a change within the last day counts as today, also for a clock that runs ahead', () => {
  vi.useFakeTimers({ now: 2e12 })
  expect([0, 2e12 + 5000, 2e12 - 86_399_999].map(relativeTimeLabel)).toEqual(['', 'today', 'today'])
  expect(relativeTimeLabel(2e12 - 86_400_000)).not.toBe('today')
  vi.useRealTimers()
})
