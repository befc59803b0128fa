import { Event } from '../../../app/event'
import { profileStore } from '../../../app/stores/profileStore'
import type { PlayerTrack } from '../media/mediaTypes'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import { pickRestoreTrack, shouldAwaitAudioTrack, shouldAwaitTextTrack } from './tracks'

/** The profile may say "pt" and the stream "pt-BR", or the other way round. */
const withoutRegion = (track: PlayerTrack): PlayerTrack => ({ ...track, language: track.language.split('-')[0]! })

/** Gives each stream the profile's sound and subtitles as its tracks appear, unless the viewer chooses by hand. */
export function restoreTracks(handle: PlayerHandle): () => void {
  let isWanted = true
  /** Its name: a language may also have a description for who can't see, and the next episode keeps to that. */
  let sound: string | undefined
  function restore(): void {
    const sounds = handle.getAudioTracks()
    const playing = sounds.find(({ uid }) => uid === handle.audioTrackUid)
    if (!isWanted) {
      sound = playing?.label ?? sound
      return
    }
    const { audio, subtitles, ...profile } = profileStore.getState().currentProfile
    const captions = profile.captions === true
    const texts = handle.getTextTracks()
    isWanted = shouldAwaitAudioTrack(sounds, audio) || shouldAwaitTextTrack(texts, subtitles, captions)
    const spoken = sounds.filter(({ language }) => language === (audio || playing?.language))
    const forAll = spoken.filter(({ kind }) => kind === 'audio')
    const wanted = spoken.find(({ label }) => label === sound) ?? forAll.find(track => track === playing) ?? forAll[0]
    handle.setAudioTrack(wanted?.uid)
    const textOf = (isCaptions: boolean) =>
      pickRestoreTrack(texts, subtitles, isCaptions) ??
      pickRestoreTrack(texts.map(withoutRegion), subtitles?.split('-')[0], isCaptions)
    // A title may have texts of one kind only: the other kind is better than none.
    const text = textOf(captions) ?? textOf(!captions)
    handle.setTextTrack(text?.uid)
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
