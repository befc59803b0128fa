// What a session makes of its engine's news.
import { playerStore } from '../../app/stores/playerStore'
import { onPlayerEvents, type PlayerHandle } from '../service/engine/playerHandle'
import type { Session } from './session'
import { onEnd } from './switchTitle'
import { pauseVideo } from './transport'

/** Ends with the handle. */
export function handleEngineEvents(session: Session, handle: PlayerHandle): void {
  const { store } = session
  const set = (loading: boolean) => store.getState().loading === loading || store.setState({ loading })
  let hasPicture = false
  /** Before that it only waits for its ads, and the pause that comes is that of the stream before it. */
  let hasBegun = false
  /** What was paused on its way, also by a call, doesn't begin to play: it stands at its first picture. */
  const showStill = () => {
    const isHeld = hasBegun && handle.paused
    if (!hasPicture || !(isHeld || playerStore.getState().pausedIntentionally)) return
    const isNew = !store.getState().isPlayerReady
    store.setState({ isPlayerReady: true, loading: false, isPaused: true })
    if (isHeld && isNew) session.controls.showControls()
  }
  onPlayerEvents(handle, {
    sourcechange() {
      hasPicture = false
      hasBegun = false
    },
    play() {
      hasBegun = true
    },
    canplay() {
      hasPicture = true
      showStill()
    },
    playing() {
      if (!session.run) return
      if (!playerStore.getState().adsPlaying) session.run.playingSince ??= Date.now()
      // A headset plays on, too, what the viewer has paused here.
      if (!handle.paused) playerStore.setState({ pausedIntentionally: false })
      store.setState(({ zapperIndex }) => ({
        isPlayerReady: true,
        loading: false,
        isPaused: false,
        zapperIndex: zapperIndex || undefined,
      }))
    },
    // Also by a call, or headphones that were pulled out: the controls say so, and lead on.
    pause() {
      showStill()
      if (!store.getState().isPlayerReady || !handle.paused) return
      if (session.run) session.run.hasLeftLiveEdge = true
      store.setState({ loading: false, isPaused: true })
      session.controls.showControls()
    },
    autoplayrefused() {
      store.setState({ isPlayerReady: true, loading: false, isPaused: true })
      pauseVideo(session)
    },
    waiting: () => set(true),
    ended: () => onEnd(session),
    adevent({ subType }) {
      // The engine brings the controls after an ad: they go again like any others.
      if (subType === 'adbreakend') session.controls.resetControlsTimeout()
    },
  })
}
