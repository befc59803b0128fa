import { expect, test, vi } from 'vitest'
import { dedupTracks } from '../../../../services/player/engine/tracks'
import { attachStreaming } from '../../../../services/player/media/streaming'
import { audioRows } from './trackChoices'

// Two audio tracks with the same language and label.
const audioTracks = vi.hoisted(() =>
  [2, 6].map(channelsCount => ({
    channelsCount,
    language: 'en',
    label: 'English',
    roles: [],
    active: channelsCount === 2,
  })),
)
vi.mock('../../../../base/host/mediaRequests', () => ({}))
vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => {
  class Player extends EventTarget {
    configure() {}
    getNetworkingEngine() {}
    async attach() {}
    getAudioTracks = () => audioTracks
    selectAudioTrack(chosen: object) {
      for (const track of audioTracks) track.active = track === chosen
    }
  }
  const names = { Category: {}, Severity: {}, Code: {} }
  return {
    default: {
      Player,
      util: { Error: names },
      net: { NetworkingEngine: { RequestType: {} } },
      polyfill: { installAll() {} },
    },
  }
})
vi.mock('../../../../services/player/media/licences', () => ({ drmSettings() {}, configureFairPlay() {} }))

test('a film with stereo and surround sound in the same language offers both', async () => {
  const listeners = { onTracks() {}, onError() {} }
  const streaming = await attachStreaming(new EventTarget() as never, {} as never, listeners)
  const rows = audioRows(dedupTracks(streaming.audioTracks()), 1)
  expect(new Set(rows.map(({ label }) => label)).size).toBe(2)
  streaming.selectAudio(rows.find(({ selected }) => !selected)!.uid)
  expect(audioTracks.find(({ active }) => active)?.channelsCount).toBe(6)
})
