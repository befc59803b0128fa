/*
 * Checks which tracks of a stream are chosen for a copy: one variant, picked by language, height,
 * bandwidth and kind of audio, followed by the text tracks. The mocks replace the streaming
 * library and the module for its requests, so the choice is tested on plain objects that have just
 * the fields it needs.
 */
import { expect, test, vi } from 'vitest'

vi.mock('../mediaRequests', () => ({}))
vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => ({ default: { polyfill: { installAll() {} } } }))
const { chooseTracks } = await import('./storedStreams')

type Track = Parameters<typeof chooseTracks>[0][number]

const variant = (language: string, height: number | null, bandwidth = 1, primary = false) =>
  ({ type: 'variant', language, height, bandwidth, primary }) as Track
const text = (language: string) => ({ type: 'text', language }) as Track

/**
 * A limit of 720 lines leaves German at 720 with bandwidth 3 or 4, of which 4 wins, and English at
 * 480. French gets the latter, because the primary variant is English, although that variant
 * itself is too high.
 */
const film = [
  variant('de', 1080, 5),
  variant('de', 720, 3),
  variant('de', 720, 4),
  variant('en', 1080, 5, true),
  variant('en', 480, 2),
  text('en'),
  text('de'),
]

test.each<[what: string, tracks: Track[], audio: string | undefined, chosen: [string, number | null, number]]>([
  ['a copy has the best quality up to 720 lines, in the language of the profile', film, 'de', ['de', 720, 4]],
  ['the region of a language is ignored', film, 'de-AT', ['de', 720, 4]],
  ['a copy has the default language of the stream if the wanted one is missing', film, 'fr', ['en', 480, 2]],
  [
    'a copy has the lowest quality if all are above the limit',
    [variant('en', 2160, 9), variant('en', 1080, 5)],
    'en',
    ['en', 1080, 5],
  ],
  [
    'a copy of an audio stream has its best quality',
    [variant('en', null, 1), variant('en', null, 2)],
    undefined,
    ['en', null, 2],
  ],
])('%s', (_, tracks, audio, chosen) => {
  const [first, ...texts] = chooseTracks(tracks, { audio, maxHeight: 720 })
  expect([first?.language, first?.height, first?.bandwidth]).toEqual(chosen)
  // Text tracks are expected in every language, whatever the audio.
  expect(texts).toEqual(tracks.filter(({ type }) => type === 'text'))
})

test.each<[what: string, plain: Partial<Track>, other: Partial<Track>]>([
  ['another label', { label: 'English', primary: true }, { label: 'English AD' }],
  ['a purpose', {}, { accessibilityPurpose: 'visually impaired' as Track['accessibilityPurpose'] }],
  ['a role', { audioRoles: [] }, { audioRoles: ['commentary'], bandwidth: 9 }],
])('a copy has the main audio, not a second track of that language with %s', (_, plain, other) => {
  // The order is plain 480, other 480, plain 1080, other 1080, so indexes 0 and 2 have the main
  // audio.
  const variants = [480, 1080].flatMap(height => [plain, other].map(facts => ({ ...variant('en', height), ...facts })))
  // 240 is below both heights and falls back to the lowest, 720 admits only 480, and 1080 admits
  // both. Bandwidth 9 doesn't help the commentary.
  const chosen = [240, 720, 1080].map(maxHeight => chooseTracks(variants, { audio: 'en', maxHeight })[0])
  expect(chosen).toEqual([variants[0], variants[0], variants[2]])
})
