import { Event } from '../../../app/event'
import { profileStore } from '../../../app/stores/profileStore'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import { pickRestoreTrack, shouldAwaitAudioTrack, shouldAwaitTextTrack } from './tracks'

/** Gives each stream the profile's sound and subtitles as its tracks appear, unless the viewer chooses by hand. */
export function restoreTracks(handle: PlayerHandle): () => void {
  let isWanted = true
  function restore(): void {
    if (!isWanted) return
    const { audio, subtitles, ...profile } = profileStore.getState().currentProfile
    const captions = profile.captions === true
    const sounds = handle.getAudioTracks()
    const texts = handle.getTextTracks()
    isWanted = shouldAwaitAudioTrack(sounds, audio) || shouldAwaitTextTrack(texts, subtitles, captions)
    const isPlaying = sounds.some(({ uid, language }) => uid === handle.audioTrackUid && language === audio)
    if (!isPlaying) handle.setAudioTrack(sounds.find(({ language }) => language === audio)?.uid)
    handle.setTextTrack(pickRestoreTrack(texts, subtitles, captions)?.uid)
  }
  const stopListening = onPlayerEvents(handle, {
    sourcechange() {
      isWanted = true
    },
    playing: restore,
    mediatracklist: restore,
    texttracklist: restore,
  })
  const unsubscribe = Event.subscribe('user_track_selection', (choice: { handle: PlayerHandle }) => {
    if (choice.handle === handle) isWanted = false
  })
  return () => {
    stopListening()
    unsubscribe()
  }
}
