import { afterEach, expect, test, vi } from 'vitest'
import { acquireDecoder, isDecoderUsedByAudio } from './decoder'
import type { MediaCore } from './MediaCore'
import { mediaCores } from './mediaCores'

type Kind = 'film' | 'silent film' | 'paused film' | 'song' | 'paused song'

function addCore(kind: Kind): MediaCore {
  const isAudioService = kind.endsWith('song')
  const core = { isAudioService, willBeAudible: kind === 'film' || kind === 'song', suspend: vi.fn() }
  mediaCores.add(core as never)
  return core as never
}

afterEach(() => {
  mediaCores.clear()
  vi.unstubAllGlobals()
})

test.each<
  [platform: string, owner: Kind, next: Kind, outcome: 'takes the decoder' | 'stays a still image' | 'plays beside it']
>([
  ['tizen', 'paused film', 'film', 'takes the decoder'],
  ['tizen', 'song', 'film', 'takes the decoder'],
  ['tizen', 'film', 'song', 'takes the decoder'],
  ['tizen', 'song', 'silent film', 'stays a still image'],
  ['tizen', 'paused song', 'silent film', 'takes the decoder'],
  ['webos', 'silent film', 'song', 'takes the decoder'],
  ['androidtv', 'silent film', 'film', 'takes the decoder'],
  ['androidtv', 'film', 'silent film', 'stays a still image'],
  ['androidtv', 'song', 'silent film', 'plays beside it'],
  ['androidtv', 'silent film', 'song', 'plays beside it'],
  ['vega', 'film', 'film', 'plays beside it'],
  ['web', 'film', 'silent film', 'plays beside it'],
])('on %s, with a %s loaded, a %s %s', (PLATFORM, owner, next, outcome) => {
  vi.stubGlobal('window', { PLATFORM, navigator: { userAgent: '' } })
  const first = addCore(owner)
  expect(acquireDecoder(first)).toBe(true)
  expect(isDecoderUsedByAudio()).toBe(owner === 'song' && PLATFORM === 'tizen')
  expect(acquireDecoder(addCore(next))).toBe(outcome !== 'stays a still image')
  expect(first.suspend).toHaveBeenCalledTimes(outcome === 'takes the decoder' ? 1 : 0)
})
