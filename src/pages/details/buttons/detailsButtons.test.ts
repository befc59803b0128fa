import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { getRecordingTimeStatus } from '../../../services/profiles/lists/recordings'
import { detailsButtons } from './detailsButtons'
import { detailsTestId } from './detailsTestId'
import type { DetailsButtonContext, DetailsButtonHandlers } from './entry'
import type { DetailsProgressState } from './useDetailsProgress'

const device = vi.hoisted(() => ({ isTV: true }))
vi.mock('../../../base/app/device/platform', async original => ({
  ...(await original<object>()),
  isTV: () => device.isTV,
}))
vi.mock('../../../base/app/texts/texts', () => ({ getTranslation: (key: string) => key }))

const NOW = 1_800_000_000
const HOUR = 3600
beforeEach(() => void vi.useFakeTimers({ now: NOW * 1000 }))
afterEach(() => void vi.useRealTimers())

type Case = Partial<DetailsProgressState & DetailsButtonContext> & { isReminded?: boolean; isRecorded?: boolean }

const pressed: unknown[][] = []
const NAMES = 'Play Continue PlaySeason PlayLesson Replay PlayCatchupTV PlayRecording RecordingDelete Remind Recording'
const allHandlers: DetailsButtonHandlers = Object.fromEntries(
  NAMES.split(' ').map(name => [`onPress${name}`, (...values: unknown[]) => pressed.push([name, ...values])]),
)

function buttons(type: string, fields: object, given: Case = {}, handlers = allHandlers) {
  const item = { _id: 'x', ...fields } as DetailsItem
  const product = { services: { catchuptv: true, recordings: { recordings: true } } }
  const context = { isConnected: true, userId: 'anna', product, ...given } as DetailsButtonContext
  const favorites = { isFavorite: false, isWatchlist: false, toggleFavorite() {}, toggleWatchlist() {} }
  const time = getRecordingTimeStatus(item.program)
  const facts = {
    isReminded: false,
    isRecorded: false,
    time,
    show: { _id: 'show', watching: given.watchlist },
    ...given,
  }
  const subject = { type, item, channel: item, progress: given as DetailsProgressState }
  return detailsButtons(subject, facts, { handlers, context, favorites })
}

/** The buttons' keys: primary | secondary. A star marks the button that gets the focus first. */
function keys(...values: Parameters<typeof buttons>): string {
  const { primary, secondary } = buttons(...values)
  const row = (entries: typeof primary) => entries.map(one => one.key + (one.hasPreferredFocus ? '*' : '')).join(' ')
  return `${row(primary)} | ${row(secondary)}`.trim()
}

const sold = { isPayPerViewEnabled: true, channelPpvEnabled: true }
const paid = { isPayPerView: true, channelPpv: true }
const watched = (_id: string, position: number) =>
  ({ _id: 'x', kind: 'children', children: [{ _id, position, duration: 100 }] }) as WatchingEntry

test.each<[string, Case, string]>([
  ['free', {}, 'play* | back'],
  ['begun', { hasProgress: true }, 'continue* | back replay'],
  ['free now, but once paid for', paid, 'play* | back'],
  ['not paid for', { ...sold, hasProgress: true }, 'purchase* | back'],
  ['paid for', { ...sold, ...paid }, 'play* ppv-badge | back'],
  [
    'with lists',
    { allowFavorites: true, allowWatchlist: true, allowPlaylists: true },
    'play* | back favorite watchlist',
  ],
  ['offline', { isConnected: false, allowFavorites: true }, 'play | back*'],
  ['not paid for, offline', { ...sold, isConnected: false }, '| back*'],
])('a film that is %s has the right buttons', (_, given, expected) => {
  expect(keys('Movie', { streams: { trailer: 't.mp4' } }, given)).toBe(expected)
})

test('the trailer and playlist buttons are offered once they have handlers', () => {
  const handlers = { ...allHandlers, onPressTrailer: vi.fn(), onPressAddToPlaylist: vi.fn() }
  const given = { allowPlaylists: true, trailerAutoplay: true, hasProgress: true, selectedSeasonIndex: 1 }
  const item = { streams: { trailer: 't.mp4' }, seasons: [{ number: 3 }, { number: 4 }] }
  expect(keys('Movie', item, given, handlers)).toBe('continue* | back replay trailer trailer-mute playlist')
  expect(keys('Seasons', item, given, handlers)).toBe('| back* trailer trailer-mute replay playlist')
  buttons('Seasons', item, given, handlers).secondary.at(-1)?.onPress?.()
  expect(handlers.onPressAddToPlaylist).toHaveBeenCalledWith({ type: 'Series', id: 'x', season: 4 })
})

const seasons = [{ number: 7, episodes: [{ _id: 'a' }, { _id: 'b', number: 12 }] }, { episodes: [{ _id: 'c' }] }]

test.each([
  [undefined, 'play', 'season 7 episode 1', undefined, [0, 0]],
  [watched('b', 40), 'continue', 'season 7 episode 12', 40, [0, 1]],
  [watched('b', 96), 'continue', 'season 2 episode 1', undefined, [1, 0]],
  [watched('c', 96), 'play', 'season 7 episode 1', undefined, [0, 0]],
])('a series offers the episode to continue with (%#)', (watchlist, label, subtitle, progress, indexes) => {
  const [play] = buttons('Seasons', { seasons }, { watchlist }).primary
  expect(play).toMatchObject({ label, subtitle, progress })
  play?.onPress?.()
  expect(pressed.at(-1)).toEqual(['PlaySeason', ...indexes])
})

test('the download button is for the season that the page shows, not for the one to continue with', () => {
  device.isTV = false
  const episodes = [{ _id: 'a', streams: { allow_downloads: true } }]
  const series = { seasons: [{ episodes }, { episodes: [] }] }
  const download = buttons('Seasons', series, { selectedSeasonIndex: 1 }).secondary.at(-1)
  device.isTV = true
  expect(download?.downloadProps).toMatchObject({ seasonIndex: 1 })
})

test.each([
  ['Seasons', { seasons: [{ number: 1 }, { number: 2, episodes: [] }] }],
  ['Course', { lessons: [] }],
])('%s without episodes or lessons offers nothing to play', (type, item) => {
  expect(keys(type, item)).toBe('| back*')
})

test.each([
  [undefined, 'lesson 1', ['PlayLesson', 0]],
  [watched('b', 5), 'lesson 2', ['Continue', 1]],
  [watched('a', 96), 'lesson 2', ['Continue', 1]],
  [watched('b', 96), 'lesson 1', ['PlayLesson', 0]],
  [watched('gone', 5), 'lesson 1', ['PlayLesson', 0]],
])('a course offers the lesson to continue with (%#)', (watchlist, subtitle, press) => {
  const [play] = buttons('Course', { lessons: [{ _id: 'a' }, { _id: 'b' }] }, { watchlist }).primary
  play?.onPress?.()
  expect([play?.subtitle, pressed.at(-1)]).toEqual([subtitle, press])
})

test.each([
  [40, 'continue* | back'],
  [96, 'play* | back'],
])('a podcast episode watched to %i percent has the buttons %s', (percent, expected) => {
  expect(keys('Podcast_Episode', {}, { watchlist: watched('x', percent) })).toBe(expected)
})

const interactivetv = { pausetv_enabled: true, catchuptv_enabled: true, recordings_enabled: true }
const program = (hours: number) => ({ i: 'p', s: NOW + hours * HOUR, e: NOW + (hours + 1) * HOUR })

test.each<[string, number, Case, string]>([
  ['on air', -0.5, {}, 'watch-now* | restart back'],
  ['on air, on a channel that was once paid for', -0.5, paid, 'watch-now* | restart back'],
  ['on air, not paid for', -0.5, sold, 'purchase* | back'],
  ['over', -2, {}, 'watch-catchup* | back'],
  ['over and recorded', -2, { isRecorded: true }, 'watch-recording* watch-catchup | back'],
  ['over, without catch-up in the product', -2, { product: undefined, ...sold, ...paid }, 'ppv-badge | back*'],
  ['to come', 2, {}, 'reminder* | back recording'],
  ['to come, with a reminder set', 2, { isReminded: true }, 'reminder | back* recording'],
  ['to come, not paid for', 2, sold, 'reminder* purchase | back'],
  ['to come, for a reviewer', 2, { userId: 'store_review' }, 'reminder* | back'],
])('a programme that is %s has the right buttons', (_, hours, given, expected) => {
  expect(keys('Program', { interactivetv, program: program(hours) }, given)).toBe(expected)
})

test('the buttons that remove a reminder or a recording are guarded against an accidental second OK', () => {
  const guarded = (given: Case) => {
    const { primary, secondary } = buttons('Program', { interactivetv, program: program(2) }, given)
    return [...primary, ...secondary].flatMap(entry => (entry.guarded ? entry.label : []))
  }
  expect(guarded({})).toEqual([])
  expect(guarded({ isReminded: true, isRecorded: true })).toEqual(['remove_reminder', 'delete_recording'])
})

test.each<[string, Case, string]>([
  ['free', {}, '| back*'],
  ['not paid for', sold, 'purchase* | back'],
  ['paid for', { ...sold, ...paid }, 'watch-now* ppv-badge | back'],
])('a channel without a programme that is %s has the right buttons', (_, given, expected) => {
  expect(keys('Program', { interactivetv }, given)).toBe(expected)
})

test.each([
  [-2, 'watch-recording* delete-recording | back'],
  [-0.5, 'delete-recording | back*'],
])('a recording that starts in %d hours has the buttons %s', (hours, expected) => {
  expect(keys('Recording', { program: program(hours) }, { isRecorded: true })).toBe(expected)
})

test.each([
  ['Movie', 'Evening News: Part 2!', 'details_movies_evening_news_part_2'],
  ['Podcast_Episode', 'Café', 'details_podcast_episode_caf'],
  ['Seasons', 'Ночь', 'details_series_'],
])('the test id of a %s called %s is %s', (type, name, expected) => {
  expect(detailsTestId(type, { name })).toBe(expected)
})
