import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { playerStore } from '../../../base/app/stores/playerStore'
import { getMetadata } from '../../../services/player/engine/metadata'
import { reportWatchTime } from '../../../services/player/engine/playbackReports'
import { onPlayerEvents, type PlayerHandle } from '../../../services/player/engine/playerHandle'
import { programSpanOf } from '../../../services/player/titles/videoTitle'
import type { Session } from './session'
import { onEnd } from './switchTitle'
import { pauseVideo } from './transport'

const MIN_REPORTED_SECONDS = 20
/** A viewer who resumes a channel this close to its live edge has returned to it. */
const LIVE_EDGE_TOLERANCE_SECONDS = 10

/** Call this for the title itself, not for its ads. */
export function onTitlePlaying({ playback, viewing }: Session): void {
  if (playback) playback.playingSince ??= elapsedTimeMs()
  viewing.hasPlayed = true
  viewing.vast = null
  viewing.broadcastTime = undefined
  viewing.retriedUntil = undefined
}

/** The listeners need no cleanup, because the handle drops them when it is destroyed. */
export function handleEngineEvents(session: Session, handle: PlayerHandle): void {
  const { store } = session
  const setLoading = (loading: boolean) => store.getState().loading === loading || store.setState({ loading })
  let canPlay = false
  /** Whether this source has emitted `play`: the `pause` event of the previous one can come after `sourcechange`. */
  let hasStarted = false
  /** Never true after the end of the programme, because `liveEdgeSec` stays there until the next one is shown. */
  function isAtLiveEdge(): boolean {
    const { liveEdgeSec } = playerStore.getState()
    const { end = Infinity } = programSpanOf(store.getState().title?.program) ?? {}
    const isOnAir = serviceTimeSeconds() < end
    return isOnAir && liveEdgeSec !== null && liveEdgeSec - handle.currentTime < LIVE_EDGE_TOLERANCE_SECONDS
  }
  /** Shows a title that is paused while it loads, because it gets no `playing` event. */
  const showFirstFrame = () => {
    const isPausedByDevice = hasStarted && handle.paused
    if (!canPlay || !(isPausedByDevice || playerStore.getState().pausedIntentionally)) return
    const isNew = !store.getState().isPlayerReady
    store.setState({ isPlayerReady: true, loading: false, isPaused: true })
    if (isPausedByDevice && isNew) session.controls.showControls()
  }
  onPlayerEvents(handle, {
    sourcechange() {
      canPlay = false
      hasStarted = false
      const { stream } = store.getState()
      const content = getMetadata(stream)?.content
      // A trailer doesn't count as a viewing of its title.
      if (stream && content && !session.isTrailer)
        session.viewing.endReport ??= reportWatchTime(handle, stream, content, MIN_REPORTED_SECONDS)
    },
    play() {
      hasStarted = true
    },
    canplay() {
      canPlay = true
      showFirstFrame()
    },
    playing() {
      if (!session.playback) return
      if (!playerStore.getState().adsPlaying) onTitlePlaying(session)
      if (isAtLiveEdge()) session.playback.hasLeftLiveEdge = false
      // Resets the viewer's pause, because the title may have been resumed with the button of a headset.
      if (!handle.paused) playerStore.setState({ pausedIntentionally: false })
      store.setState(({ zapperIndex }) => ({
        isPlayerReady: true,
        loading: false,
        isPaused: false,
        zapperIndex: zapperIndex || undefined,
      }))
    },
    // Also handles pauses that don't come from the viewer, such as during a phone call.
    pause() {
      showFirstFrame()
      if (!store.getState().isPlayerReady || !handle.paused) return
      if (session.playback) session.playback.hasLeftLiveEdge = true
      store.setState({ loading: false, isPaused: true })
      session.controls.showControls()
    },
    autoplayrefused() {
      store.setState({ isPlayerReady: true, loading: false, isPaused: true })
      pauseVideo(session)
    },
    waiting: () => setLoading(true),
    destroy: () => session.viewing.endReport?.(),
    ended: () => onEnd(session),
    adevent({ subType }) {
      if (subType === 'adend' || subType === 'adskip') session.viewing.vast = null
      // Starts the timer that hides the controls, because the engine may show them after an ad break without it.
      if (subType === 'adbreakend') session.controls.resetControlsTimeout()
    },
  })
}
