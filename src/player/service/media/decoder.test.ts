import { afterEach, expect, test, vi } from 'vitest'
import { acquireDecoder, isDecoderUsedByAudio, releaseDecoder } from './decoder'

type Sort = 'film' | 'silent film' | 'paused film' | 'music' | 'paused music'

const coreOf = (sort: Sort) => ({
  isAudioService: sort.endsWith('music'),
  isHeard: sort === 'film' || sort === 'music',
  letGo: vi.fn(),
})

afterEach(() => void vi.unstubAllGlobals())

test.each<[platform: string, owner: Sort, next: Sort, outcome: 'takes it' | 'stays a picture' | 'plays beside']>([
  ['tizen', 'paused film', 'film', 'takes it'],
  ['tizen', 'music', 'film', 'takes it'],
  ['tizen', 'film', 'music', 'takes it'],
  ['tizen', 'music', 'silent film', 'stays a picture'],
  ['tizen', 'paused music', 'silent film', 'takes it'],
  ['webos', 'silent film', 'music', 'takes it'],
  ['androidtv', 'silent film', 'film', 'takes it'],
  ['androidtv', 'film', 'silent film', 'stays a picture'],
  ['androidtv', 'music', 'silent film', 'plays beside'],
  ['androidtv', 'silent film', 'music', 'plays beside'],
  ['vega', 'film', 'film', 'plays beside'],
  ['web', 'film', 'silent film', 'plays beside'],
])('on %s, after a %s, a %s %s', (PLATFORM, owner, next, outcome) => {
  vi.stubGlobal('window', { PLATFORM, navigator: { userAgent: '' } })
  const [first, second] = [coreOf(owner), coreOf(next)]
  expect(acquireDecoder(first)).toBe(true)
  expect(isDecoderUsedByAudio()).toBe(owner === 'music' && PLATFORM === 'tizen')
  expect(acquireDecoder(second)).toBe(outcome !== 'stays a picture')
  expect(first.letGo).toHaveBeenCalledTimes(outcome === 'takes it' ? 1 : 0)
  for (const core of [first, second]) releaseDecoder(core)
})
