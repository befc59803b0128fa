/*
 * Checks which tracks `chooseTracks` takes into a copy: one variant, then the texts. The first
 * table varies language, height and bandwidth; the second sets two sounds of one language against
 * each other. Both use hand-made tracks with just the fields that the choice reads.
 */
import { expect, test, vi } from 'vitest'

vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => ({ default: { polyfill: { installAll() {} } } }))
/**
 * `storedStreams` calls `polyfill.installAll` as it loads, so the mocked library has to be in
 * place before this import.
 */
const { chooseTracks } = await import('./storedStreams')

type Track = Parameters<typeof chooseTracks>[0][number]

const variant = (language: string, height: number | null, bandwidth = 1, primary = false) =>
  ({ type: 'variant', language, height, bandwidth, primary }) as Track
const text = (language: string) => ({ type: 'text', language }) as Track

const film = [
  variant('de', 1080, 5),
  variant('de', 720, 3),
  variant('de', 720, 4),
  variant('en', 1080, 5, true),
  variant('en', 480, 2),
  text('en'),
  text('de'),
]

// For "fr" the language of the primary variant stands in: of English 1080 and 480, only 480 fits
// under 720.
test.each<[what: string, tracks: Track[], audio: string | undefined, chosen: [string, number | null, number]]>([
  ['the best up to 720 lines, in the language of the profile', film, 'de', ['de', 720, 4]],
  ['a region counts as its language', film, 'de-AT', ['de', 720, 4]],
  ['the first choice of the stream, without that language', film, 'fr', ['en', 480, 2]],
  ['the least, when all are larger', [variant('en', 2160, 9), variant('en', 1080, 5)], 'en', ['en', 1080, 5]],
  ['sound alone', [variant('en', null, 1), variant('en', null, 2)], undefined, ['en', null, 2]],
])('a copy holds %s', (_, tracks, audio, chosen) => {
  const [first, ...texts] = chooseTracks(tracks, { audio, maxHeight: 720 })
  expect([first?.language, first?.height, first?.bandwidth]).toEqual(chosen)
  expect(texts).toEqual(tracks.filter(({ type }) => type === 'text'))
})

test.each<[what: string, plain: Partial<Track>, other: Partial<Track>]>([
  ['another name', { label: 'English', primary: true }, { label: 'English AD' }],
  ['a purpose', {}, { accessibilityPurpose: 'visually impaired' as Track['accessibilityPurpose'] }],
  ['a role', { audioRoles: [] }, { audioRoles: ['commentary'], bandwidth: 9 }],
])('a copy speaks plainly, where a second sound of that language has %s', (_, plain, other) => {
  // The order is 480 plain, 480 other, 1080 plain, 1080 other. At 240 nothing fits, so the
  // smallest plain one is taken; at 720 and 1080 plainness outweighs bandwidth, even 9 against 1.
  const sounds = [480, 1080].flatMap(height => [plain, other].map(facts => ({ ...variant('en', height), ...facts })))
  const chosen = [240, 720, 1080].map(maxHeight => chooseTracks(sounds, { audio: 'en', maxHeight })[0])
  expect(chosen).toEqual([sounds[0], sounds[0], sounds[2]])
})
