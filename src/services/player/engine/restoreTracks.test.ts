import { expect, test } from 'vitest'
import { Event } from '../../../base/app/event'
import { profileStore } from '../../../base/app/stores/profileStore'
import { createMediaEvents } from '../media/mediaEvents'
import type { PlayerHandle } from './playerHandle'
import { restoreTracks } from './restoreTracks'

const audioTracks = ['English AD', 'German', 'English'].map((label, uid) => ({
  uid,
  label,
  language: label === 'German' ? 'de' : 'en',
  kind: label === 'English AD' ? 'description' : 'audio',
}))

test.each([
  ['en', true, ['en subtitles', 'en captions'], 1],
  ['en', false, ['en captions', 'en subtitles'], 1],
  ['en', true, ['en subtitles'], 0],
  ['en', false, ['en captions'], 0],
  ['pt', false, ['pt captions', 'es subtitles', 'pt-BR subtitles'], 2],
  ['pt-BR', false, ['pt-PT captions', 'pt subtitles'], 1],
  ['pt-BR', false, ['pt subtitles', 'pt-BR subtitles'], 1],
  ['pt', false, ['es subtitles', 'pt-BR captions'], 1],
  ['pt', false, ['es subtitles'], undefined],
])('a profile with subtitles in %s (captions: %s) gets from %j the track %s', (subtitles, captions, texts, shown) => {
  const events = createMediaEvents()
  let text: number | undefined
  const handle = {
    addEventListener: events.add,
    removeEventListener: events.remove,
    getAudioTracks: () => [],
    getTextTracks: () =>
      texts.map((text, uid) => {
        const [language = '', kind = ''] = text.split(' ')
        return { uid, kind, label: '', language }
      }),
    setAudioTrack() {},
    setTextTrack: uid => (text = uid),
  } as Partial<PlayerHandle> as PlayerHandle
  profileStore.setState({ currentProfile: { subtitles, captions } })
  const stop = restoreTracks(handle)
  events.emit('texttracklist', {})
  expect(text).toBe(shown)
  stop()
})

test("audio starts in the profile's language, and describes the video only if the viewer has chosen that before", () => {
  const events = createMediaEvents()
  let playing = 0
  const choose = (uid = playing) => {
    playing = uid
    events.emit('mediatracklist', {})
  }
  const handle = {
    addEventListener: events.add,
    removeEventListener: events.remove,
    getAudioTracks: () => audioTracks,
    getTextTracks: () => [],
    get audioTrackUid() {
      return playing
    },
    setAudioTrack: choose,
    setTextTrack() {},
  } as Partial<PlayerHandle> as PlayerHandle
  function startEpisode(first = 0): string | undefined {
    events.emit('sourcechange', {})
    choose(first)
    return audioTracks[playing]?.label
  }
  const stop = restoreTracks(handle)
  for (const audio of ['', 'en']) {
    profileStore.setState({ currentProfile: { audio } })
    expect(startEpisode()).toBe('English')
  }
  Event.emit('user_track_selection', { handle })
  choose(0)
  expect(startEpisode(2)).toBe('English AD')
  profileStore.setState({ currentProfile: { audio: 'de' } })
  expect(startEpisode()).toBe('German')
  stop()
})
