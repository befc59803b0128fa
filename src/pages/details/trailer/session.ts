// The trailer of a page: one player shows it behind the page as a preview, which is muted at first, or in full with
// audio.
import { s } from '../../../base/app/layout/sizes'
import { createStore } from '../../../base/app/stores/createStore'
import { appState, type ForegroundState } from '../../../base/host/appState'
import { showToast } from '../../../kit/components/toasts/showToast'
import { setFocus } from '../../../kit/focus/focus'
import { afterFrame } from '../../../kit/focus/frame'
import type { ScrollEvent } from '../../../kit/focus/scrolling/ScrollView'
import { getStreamTypeCasting } from '../../../services/player/addresses/streamType'
import { createAutoHideTimer } from '../../../services/player/controlsAutoHide'
import { onPlayerEvents, type PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { StreamSource } from '../../../services/player/engine/streamSource'
import { dropParentalApproval } from '../../../services/player/parentalApproval'
import { claimPreview } from '../../../services/player/previews/exclusivePreview'
import {
  resolveScrollPauseState,
  shouldResumeTrailerOnForeground,
  TRAILER_PAUSE_SCROLL_THRESHOLD,
  TRAILER_RESUME_SCROLL_THRESHOLD,
} from './previewRules'
import { createTrailerSeeking } from './seeking'

export type TrailerState = {
  /** The player is mounted while there is a stream. */
  stream: StreamSource | undefined
  /** The player has shown video since the trailer started. */
  isTrailerActuallyPlaying: boolean
  /** The full trailer plays in place of the page. */
  watchTrailer: boolean
  trailerControlsShown: boolean
  isScrolledAway: boolean
  /** Applies to the preview. */
  isMuted: boolean
  isPaused: boolean
  /** In seconds. */
  duration: number
}

export const isPreviewTrailerVisible = (state: TrailerState) => state.isTrailerActuallyPlaying && !state.isScrolledAway

const NO_PLAYBACK = { stream: undefined, isTrailerActuallyPlaying: false, isMuted: true, isPaused: true, duration: 0 }

export type TrailerSession = ReturnType<typeof createTrailerSession>

/** `getTitle` describes the title that the page currently shows. */
export function createTrailerSession(getTitle: () => { source: string | undefined; contentType: string }) {
  const store = createStore<TrailerState>(() => ({
    ...NO_PLAYBACK,
    watchTrailer: false,
    trailerControlsShown: true,
    isScrolledAway: false,
  }))
  const { getState, setState } = store
  const playerHandle: { current: PlayerHandle | null } = { current: null }
  const seeking = createTrailerSeeking(playerHandle)
  const [pauseAt, resumeAt] = [s(TRAILER_PAUSE_SCROLL_THRESHOLD), s(TRAILER_RESUME_SCROLL_THRESHOLD)]
  let preview: 'forbidden' | 'waiting' | 'due' = 'forbidden'
  let releaseClaim: (() => void) | undefined
  let delay: ReturnType<typeof setTimeout> | undefined
  let previewDelayMs = 0
  let isBehindDialog = false
  const autoHide = createAutoHideTimer(hideControls, () => playerHandle.current?.paused === true)
  let isPausedByViewer = false

  const play = () => playerHandle.current?.play()
  const pause = () => playerHandle.current?.pause()

  // The same URL keeps its stream, because a new object would restart the player.
  function prepare(url: string): void {
    if (getState().stream?.url === url) return
    const stream = { url, type: getStreamTypeCasting(url), contentType: getTitle().contentType, progress: 0, drm: {} }
    setState({ stream, isTrailerActuallyPlaying: false })
  }

  function dropClaim(): void {
    releaseClaim?.()
    releaseClaim = undefined
  }

  function endPlayback(): void {
    dropClaim()
    seeking.cancel()
    setState(NO_PLAYBACK)
  }

  function playPreview(): void {
    // In the background, the preview is paused instead of ended.
    releaseClaim ??= claimPreview(() => (appState() === 'background' ? pausePreview() : endPlayback()))
    play()
  }

  function pausePreview(): void {
    dropClaim()
    pause()
  }

  function startPreviewIfDue(): void {
    const { source } = getTitle()
    const { watchTrailer, isScrolledAway } = getState()
    if (preview !== 'due' || watchTrailer || isScrolledAway || !source) return
    prepare(source)
    playPreview()
  }

  function schedulePreview(): void {
    clearTimeout(delay)
    if (preview !== 'waiting' || isBehindDialog) return
    delay = setTimeout(() => {
      preview = 'due'
      startPreviewIfDue()
    }, previewDelayMs)
  }

  /** A waiting preview doesn't start behind a dialog: its delay begins again when the dialog closes. */
  function setBehindDialog(isBehind: boolean): void {
    isBehindDialog = isBehind
    schedulePreview()
  }

  /** Allows the preview after `delayMs`, until the returned function is called. */
  function allowPreview(delayMs: number): () => void {
    preview = 'waiting'
    previewDelayMs = delayMs
    schedulePreview()
    return () => {
      clearTimeout(delay)
      preview = 'forbidden'
      if (!getState().watchTrailer) endPlayback()
    }
  }

  function onTrailerScroll({ nativeEvent }: ScrollEvent): void {
    const before = getState()
    const isAway = resolveScrollPauseState(before.isScrolledAway, nativeEvent.contentOffset.y, pauseAt, resumeAt)
    if (isAway === before.isScrolledAway) return
    setState({ isScrolledAway: isAway })
    if (!isAway) startPreviewIfDue()
    else if (!before.watchTrailer) pausePreview()
  }

  function onAppState(state: ForegroundState): void {
    const { watchTrailer, stream, isScrolledAway } = getState()
    if (!shouldResumeTrailerOnForeground(state, watchTrailer, stream !== undefined, isScrolledAway)) return
    if (!watchTrailer) playPreview()
    else if (!isPausedByViewer) play()
  }

  function applySound(handle = playerHandle.current): void {
    const { isMuted, watchTrailer } = getState()
    if (handle) handle.muted = isMuted && !watchTrailer
  }

  function toggleAudio(): void {
    setState({ isMuted: !getState().isMuted })
    applySound()
  }

  /** Plays the trailer at `address`, or the page's own one if that isn't a URL. */
  function onPressTrailer(address?: unknown): void {
    const url = (typeof address === 'string' && address) || getTitle().source
    if (!url) {
      showToast('error', 'error')
      return
    }
    // The parental code may have been entered for the trailer, and must not unlock another player.
    dropParentalApproval()
    clearTimeout(delay)
    if (preview === 'waiting') preview = 'due'
    dropClaim()
    isPausedByViewer = false
    setState({ watchTrailer: true, trailerControlsShown: true })
    prepare(url)
    applySound()
    play()
  }

  function leaveFullTrailer(): void {
    autoHide.stop()
    seeking.cancel()
    setState({ watchTrailer: false })
    applySound()
  }

  /** Closes the full trailer, which may continue as a preview. */
  function stopTrailer(): void {
    leaveFullTrailer()
    if (preview === 'forbidden') endPlayback()
    else if (getState().isScrolledAway) pausePreview()
    else playPreview()
  }

  function onTrailerEnd(): void {
    leaveFullTrailer()
    endPlayback()
  }

  function onTrailerError(): void {
    if (getState().watchTrailer) showToast('error', 'error')
    onTrailerEnd()
  }

  // The player's listeners needn't be removed, because they end with the player.
  function onPlayerReady(handle: PlayerHandle): void {
    applySound(handle)
    onPlayerEvents(handle, {
      playing() {
        const { watchTrailer, isScrolledAway } = getState()
        setState({ isTrailerActuallyPlaying: true, isPaused: false })
        if (!handle.paused) isPausedByViewer = false
        // If the page was scrolled away while the stream was loading, the preview must not play.
        if (isScrolledAway && !watchTrailer) pause()
      },
      // Shows the controls of the full trailer, because the system may have paused it, for a call or unplugged
      // headphones.
      pause() {
        const { watchTrailer, trailerControlsShown } = getState()
        setState({ isPaused: true })
        resetControlsTimeout()
        // Moves the focus to the play button: "back" may have had it last, and the next OK would close the trailer.
        if (watchTrailer && !trailerControlsShown) afterFrame(() => setFocus('play'))
      },
      durationchange: ({ duration }) => setState({ duration }),
      timeupdate: seeking.notify,
    })
  }

  function hideControls(): void {
    autoHide.stop()
    setState({ trailerControlsShown: false })
  }

  function resetControlsTimeout(): void {
    const { watchTrailer, trailerControlsShown } = getState()
    if (!watchTrailer) return
    if (!trailerControlsShown) setState({ trailerControlsShown: true })
    autoHide.restart()
  }

  function setPaused(isPaused: boolean): void {
    seeking.cancelResume()
    resetControlsTimeout()
    isPausedByViewer = isPaused
    if (isPaused) pause()
    else play()
  }

  return {
    store,
    playerHandle,
    position: seeking.position,
    allowPreview,
    setBehindDialog,
    onTrailerScroll,
    onAppState,
    onPressTrailer,
    stopTrailer,
    onTrailerEnd,
    onTrailerError,
    onPlayerReady,
    toggleAudio,
    setPaused,
    togglePause: () => setPaused(playerHandle.current?.paused === false),
    seekTo: seeking.seekTo,
    forwardRewind: seeking.forwardRewind,
    resetControlsTimeout,
    clearControlsTimeout: autoHide.stop,
    hideControls,
  }
}
