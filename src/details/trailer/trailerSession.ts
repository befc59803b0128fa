// The trailer of one page. One player shows it in two ways: silent behind the page, and whole with its sound.
// The player is isolated, so a trailer leaves nothing behind that the next film would find.
import { s } from '../../app/layout/sizes'
import { createStore } from '../../app/stores/createStore'
import { showToast } from '../../components/toasts/showToast'
import { setFocus } from '../../focus/focus'
import { afterFrame } from '../../focus/frame'
import type { ScrollEvent } from '../../focus/scrolling/ScrollView'
import { appState, type ForegroundState } from '../../host/appState'
import { getStreamTypeCasting } from '../../player/service/addresses/streamType'
import { createAutoHideTimer } from '../../player/service/controlsAutoHide'
import { onPlayerEvents, type PlayerHandle } from '../../player/service/engine/playerHandle'
import type { StreamSource } from '../../player/service/engine/streamSource'
import { dropParentalApproval } from '../../player/service/parentalApproval'
import { claimPreview } from '../../player/service/previews/exclusivePreview'
import {
  resolveScrollPauseState,
  shouldResumeTrailerOnForeground,
  TRAILER_PAUSE_SCROLL_THRESHOLD,
  TRAILER_RESUME_SCROLL_THRESHOLD,
} from './previewRules'
import { createTrailerSeeking } from './trailerSeeking'

export type TrailerState = {
  /** While there is one, a player is mounted. */
  stream: StreamSource | undefined
  /** The player has shown a picture since the run began. */
  isTrailerActuallyPlaying: boolean
  /** The whole trailer plays, in place of the page. */
  watchTrailer: boolean
  trailerControlsShown: boolean
  isScrolledAway: boolean
  /** The preview behind the page. The whole trailer has its sound. */
  isMuted: boolean
  isPaused: boolean
  /** Seconds. */
  duration: number
}

export const isPreviewTrailerVisible = (state: TrailerState) => state.isTrailerActuallyPlaying && !state.isScrolledAway

const NO_RUN = { stream: undefined, isTrailerActuallyPlaying: false, isMuted: true, isPaused: true, duration: 0 }

export type TrailerSession = ReturnType<typeof createTrailerSession>

/** `title` tells what the page shows by now. */
export function createTrailerSession(title: () => { source: string | undefined; contentType: string }) {
  const store = createStore<TrailerState>(() => ({
    ...NO_RUN,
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
  const hiding = createAutoHideTimer(hideControls, () => playerHandle.current?.paused === true)
  let isHeldByViewer = false

  const play = () => playerHandle.current?.play()
  const pause = () => playerHandle.current?.pause()

  // A run keeps its stream: a new record would start the player anew.
  function prepare(url: string): void {
    if (getState().stream?.url === url) return
    const stream = { url, type: getStreamTypeCasting(url), contentType: title().contentType, progress: 0, drm: {} }
    setState({ stream, isTrailerActuallyPlaying: false })
  }

  function dropClaim(): void {
    releaseClaim?.()
    releaseClaim = undefined
  }

  function endRun(): void {
    dropClaim()
    seeking.cancel()
    setState(NO_RUN)
  }

  function playPreview(): void {
    // A hidden application will be back, and the preview with it.
    releaseClaim ??= claimPreview(() => (appState() === 'background' ? restPreview() : endRun()))
    play()
  }

  function restPreview(): void {
    dropClaim()
    pause()
  }

  function startPreviewIfDue(): void {
    const { source } = title()
    const { watchTrailer, isScrolledAway } = getState()
    if (preview !== 'due' || watchTrailer || isScrolledAway || !source) return
    prepare(source)
    playPreview()
  }

  /** Until the returned function is called the page may preview, the first time after `delayMs`. */
  function allowPreview(delayMs: number): () => void {
    preview = 'waiting'
    delay = setTimeout(() => {
      preview = 'due'
      startPreviewIfDue()
    }, delayMs)
    return () => {
      clearTimeout(delay)
      preview = 'forbidden'
      if (!getState().watchTrailer) endRun()
    }
  }

  function onTrailerScroll({ nativeEvent }: ScrollEvent): void {
    const before = getState()
    const isAway = resolveScrollPauseState(before.isScrolledAway, nativeEvent.contentOffset.y, pauseAt, resumeAt)
    if (isAway === before.isScrolledAway) return
    setState({ isScrolledAway: isAway })
    if (!isAway) startPreviewIfDue()
    else if (!before.watchTrailer) restPreview()
  }

  function onAppState(state: ForegroundState): void {
    const { watchTrailer, stream, isScrolledAway } = getState()
    if (!shouldResumeTrailerOnForeground(state, watchTrailer, stream !== undefined, isScrolledAway)) return
    if (!watchTrailer) playPreview()
    else if (!isHeldByViewer) play()
  }

  function applySound(handle = playerHandle.current): void {
    const { isMuted, watchTrailer } = getState()
    if (handle) handle.muted = isMuted && !watchTrailer
  }

  function toggleAudio(): void {
    setState({ isMuted: !getState().isMuted })
    applySound()
  }

  /** A text is the trailer's address; with anything else the page's own trailer plays. A preview goes on where it is. */
  function onPressTrailer(address?: unknown): void {
    const url = (typeof address === 'string' && address) || title().source
    if (!url) {
      showToast('error', 'error')
      return
    }
    // The code was for the trailer alone.
    dropParentalApproval()
    clearTimeout(delay)
    if (preview === 'waiting') preview = 'due'
    dropClaim()
    isHeldByViewer = false
    setState({ watchTrailer: true, trailerControlsShown: true })
    prepare(url)
    applySound()
    play()
  }

  function leaveFullTrailer(): void {
    hiding.stop()
    seeking.cancel()
    setState({ watchTrailer: false })
    applySound()
  }

  /** Where the page may preview, the trailer goes on behind it. */
  function stopTrailer(): void {
    leaveFullTrailer()
    if (preview === 'forbidden') endRun()
    else if (getState().isScrolledAway) restPreview()
    else playPreview()
  }

  /** Nothing plays after it, until the page is scrolled away and back, or is returned to. */
  function onTrailerEnd(): void {
    leaveFullTrailer()
    endRun()
  }

  function onTrailerError(): void {
    if (getState().watchTrailer) showToast('error', 'error')
    onTrailerEnd()
  }

  // The listeners end with the player.
  function onPlayerReady(handle: PlayerHandle): void {
    applySound(handle)
    onPlayerEvents(handle, {
      playing() {
        const { watchTrailer, isScrolledAway } = getState()
        setState({ isTrailerActuallyPlaying: true, isPaused: false })
        if (!handle.paused) isHeldByViewer = false
        // The page was scrolled while the stream was still loading.
        if (isScrolledAway && !watchTrailer) pause()
      },
      // A call may have paused it, or headphones that were pulled out: the controls say so.
      pause() {
        const { watchTrailer, trailerControlsShown } = getState()
        setState({ isPaused: true })
        resetControlsTimeout()
        // Not "back", which had it last: the next OK would close the trailer.
        if (watchTrailer && !trailerControlsShown) afterFrame(() => setFocus('play'))
      },
      durationchange: ({ duration }) => setState({ duration }),
      timeupdate: seeking.tell,
    })
  }

  function hideControls(): void {
    hiding.stop()
    setState({ trailerControlsShown: false })
  }

  function resetControlsTimeout(): void {
    const { watchTrailer, trailerControlsShown } = getState()
    if (!watchTrailer) return
    if (!trailerControlsShown) setState({ trailerControlsShown: true })
    hiding.restart()
  }

  function setPaused(isPaused: boolean): void {
    seeking.cancelResume()
    resetControlsTimeout()
    isHeldByViewer = isPaused
    if (isPaused) pause()
    else play()
  }

  return {
    store,
    playerHandle,
    position: seeking.position,
    allowPreview,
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
    clearControlsTimeout: hiding.stop,
    hideControls,
  }
}
