import { expect, test } from 'vitest'
import { Event } from '../../../app/event'
import { profileStore } from '../../../app/stores/profileStore'
import { createMediaEvents } from '../media/mediaEvents'
import type { PlayerHandle } from './playerHandle'
import { restoreTracks } from './restoreTracks'

const sounds = ['German', 'English', 'English AD'].map((label, uid) => ({
  uid,
  label,
  language: label === 'German' ? 'de' : 'en',
  kind: 'audio',
}))

test.each([
  [true, ['subtitles', 'captions'], 1],
  [false, ['captions', 'subtitles'], 1],
  [true, ['subtitles'], 0],
  [false, ['captions'], 0],
])('wished captions: %s, of %j: %i', (captions, kinds, shown) => {
  const events = createMediaEvents()
  let text: number | undefined
  const handle = {
    addEventListener: events.add,
    removeEventListener: events.remove,
    getAudioTracks: () => [],
    getTextTracks: () => kinds.map((kind, uid) => ({ uid, kind, label: '', language: 'en' })),
    setAudioTrack() {},
    setTextTrack: uid => (text = uid),
  } as Partial<PlayerHandle> as PlayerHandle
  profileStore.setState({ currentProfile: { subtitles: 'en', captions } })
  const stop = restoreTracks(handle)
  events.emit('texttracklist', {})
  expect(text).toBe(shown)
  stop()
})

test('the next episode speaks the language of the profile, and keeps the sound that was chosen in it', () => {
  const events = createMediaEvents()
  let playing = 0
  const choose = (uid = playing) => {
    playing = uid
    events.emit('mediatracklist', {})
  }
  const handle = {
    addEventListener: events.add,
    removeEventListener: events.remove,
    getAudioTracks: () => sounds,
    getTextTracks: () => [],
    get audioTrackUid() {
      return playing
    },
    setAudioTrack: choose,
    setTextTrack() {},
  } as Partial<PlayerHandle> as PlayerHandle
  function begin(): string | undefined {
    events.emit('sourcechange', {})
    choose(0)
    return sounds[playing]?.label
  }
  profileStore.setState({ currentProfile: { audio: 'en' } })
  const stop = restoreTracks(handle)
  expect(begin()).toBe('English')
  Event.emit('user_track_selection', { handle })
  choose(2)
  expect(begin()).toBe('English AD')
  profileStore.setState({ currentProfile: { audio: 'de' } })
  expect(begin()).toBe('German')
  stop()
})
