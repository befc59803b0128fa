import { Event } from '../../../base/app/event'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { PlayerTrack } from '../media/mediaTypes'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import { pickRestoreTrack, shouldAwaitAudioTrack, shouldAwaitTextTrack } from './tracks'

/** Removes the region from the language: the profile may name "pt" and the stream "pt-BR", or vice versa. */
const withoutRegion = (track: PlayerTrack): PlayerTrack => ({ ...track, language: track.language.split('-')[0]! })

/** Selects the profile's audio and subtitles for new streams. */
export function restoreTracks(handle: PlayerHandle): () => void {
  let isPending = true
  /** Distinguishes audio tracks of the same language, such as the main audio and an audio description. */
  let chosenLabel: string | undefined
  function restore(): void {
    const audioTracks = handle.getAudioTracks()
    const currentAudio = audioTracks.find(({ uid }) => uid === handle.audioTrackUid)
    if (!isPending) {
      chosenLabel = currentAudio?.label ?? chosenLabel
      return
    }
    const { audio, subtitles, ...profile } = profileStore.getState().currentProfile
    const captions = profile.captions === true
    const textTracks = handle.getTextTracks()
    isPending = shouldAwaitAudioTrack(audioTracks, audio) || shouldAwaitTextTrack(textTracks, subtitles, captions)
    const inLanguage = audioTracks.filter(({ language }) => language === (audio || currentAudio?.language))
    const mainAudio = inLanguage.filter(({ kind }) => kind === 'audio')
    const wanted =
      inLanguage.find(({ label }) => label === chosenLabel) ??
      mainAudio.find(track => track === currentAudio) ??
      mainAudio[0]
    handle.setAudioTrack(wanted?.uid)
    const findTextTrack = (isCaptions: boolean) =>
      pickRestoreTrack(textTracks, subtitles, isCaptions) ??
      pickRestoreTrack(textTracks.map(withoutRegion), subtitles?.split('-')[0], isCaptions)
    // Captions replace missing subtitles, and vice versa.
    const text = findTextTrack(captions) ?? findTextTrack(!captions)
    handle.setTextTrack(text?.uid)
  }
  const stopListening = onPlayerEvents(handle, {
    sourcechange() {
      isPending = true
    },
    playing: restore,
    mediatracklist: restore,
    texttracklist: restore,
  })
  const unsubscribe = Event.subscribe('user_track_selection', choice => {
    if (choice.handle === handle) isPending = false
  })
  return () => {
    stopListening()
    unsubscribe()
  }
}
