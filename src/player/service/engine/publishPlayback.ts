// Ties the one player that the viewer is watching to the player store and the event bus.
import { Event } from '../../../app/event'
import { playerStore } from '../../../app/stores/playerStore'
import { markStartStep } from '../startMarks'
import { trackAdProgress } from './adProgress'
import { trackLiveEdge } from './liveEdge'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import { restoreTracks } from './restoreTracks'

/** Requests come as fast as a key repeats; only the last one is carried out. */
const SEEK_DEBOUNCE_MS = 300
const TRACKS_DEBOUNCE_MS = 100

/** `isOnAir`: whether positions are those of the programme on air. */
export function publishPlayback(handle: PlayerHandle, isOnAir: () => boolean): () => void {
  const liveEdge = trackLiveEdge()
  let seeking: ReturnType<typeof setTimeout> | undefined
  let tracks: ReturnType<typeof setTimeout> | undefined
  const tellTracks = () => {
    clearTimeout(tracks)
    tracks = setTimeout(() => Event.emit('track_change'), TRACKS_DEBOUNCE_MS)
  }
  const dropSeek = () => {
    clearTimeout(seeking)
    playerStore.setState({ seekPosition: null })
  }

  const ends = [
    trackAdProgress(handle),
    restoreTracks(handle),
    onPlayerEvents(handle, {
      sourcechange() {
        dropSeek()
        liveEdge.clear()
        markStartStep('player_start_loading')
      },
      timeupdate({ currentTime }) {
        if (isOnAir()) liveEdge.see(currentTime)
        Event.emit('onPlayerTimeUpdate', currentTime)
      },
      durationchange: ({ duration }) => playerStore.setState({ duration }),
      playing: () => markStartStep('player_playing'),
      loadeddata: () => markStartStep('loaded_data'),
      mediatracklist: tellTracks,
      texttracklist: tellTracks,
    }),
    Event.subscribe('onSeekPositionUpdate', (position: number) => {
      if (!Number.isFinite(position)) return
      playerStore.setState({ seekPosition: position })
      clearTimeout(seeking)
      seeking = setTimeout(() => {
        const { playerIsLongSeeking, seekPosition } = playerStore.getState()
        if (playerIsLongSeeking) return
        handle.seek(seekPosition ?? position)
        dropSeek()
      }, SEEK_DEBOUNCE_MS)
    }),
    liveEdge.stop,
    dropSeek,
    () => clearTimeout(tracks),
    () => playerStore.getState().setReportData(null),
  ]
  return () => {
    for (const end of ends) end()
  }
}
