// Connects the player that the viewer is watching with the player store and the event bus.
import { Event } from '../../../base/app/event'
import { playerStore } from '../../../base/app/stores/playerStore'
import { markStartStep } from '../markStartStep'
import { publishAdProgress } from './adProgress'
import { trackLiveEdge } from './liveEdge'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import { restoreTracks } from './restoreTracks'

/** The delay between the last seek request and the seek itself. */
const SEEK_DEBOUNCE_MS = 300
const TRACKS_DEBOUNCE_MS = 100

/** `isOnAir`: whether a channel plays whose positions count from a programme's start. */
export function publishPlayback(handle: PlayerHandle, isOnAir: () => boolean): () => void {
  const liveEdge = trackLiveEdge()
  let seekTimer: ReturnType<typeof setTimeout> | undefined
  let tracksTimer: ReturnType<typeof setTimeout> | undefined
  const emitTrackChange = () => {
    clearTimeout(tracksTimer)
    tracksTimer = setTimeout(() => Event.emit('track_change'), TRACKS_DEBOUNCE_MS)
  }
  const cancelSeek = () => {
    clearTimeout(seekTimer)
    playerStore.setState({ seekPosition: null })
  }

  const cleanups = [
    publishAdProgress(handle),
    restoreTracks(handle),
    onPlayerEvents(handle, {
      sourcechange() {
        cancelSeek()
        liveEdge.onSourceChange()
        markStartStep('player_start_loading')
      },
      timeupdate({ currentTime }) {
        if (isOnAir()) liveEdge.update(currentTime)
        Event.emit('onPlayerTimeUpdate', currentTime)
      },
      durationchange: ({ duration }) => playerStore.setState({ duration }),
      playing: () => markStartStep('player_playing'),
      loadeddata: () => markStartStep('loaded_data'),
      mediatracklist: emitTrackChange,
      texttracklist: emitTrackChange,
    }),
    Event.subscribe('onSeekPositionUpdate', position => {
      if (!Number.isFinite(position)) return
      playerStore.setState({ seekPosition: position })
      clearTimeout(seekTimer)
      seekTimer = setTimeout(() => {
        const { playerIsLongSeeking, seekPosition } = playerStore.getState()
        if (playerIsLongSeeking) return
        handle.seek(seekPosition ?? position)
        cancelSeek()
      }, SEEK_DEBOUNCE_MS)
    }),
    liveEdge.stop,
    cancelSeek,
    () => clearTimeout(tracksTimer),
    () => playerStore.getState().setReportData(null),
  ]
  return () => {
    for (const cleanup of cleanups) cleanup()
  }
}
