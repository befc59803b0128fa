// What a session makes of its engine's news.
import { playerStore } from '../../app/stores/playerStore'
import { onPlayerEvents, type PlayerHandle } from '../service/engine/playerHandle'
import { onEnd } from './moveOn'
import type { Session } from './session'
import { holdControls } from './start'
import { pauseVideo } from './transport'

/** Ends with the handle. */
export function followEngine(session: Session, handle: PlayerHandle): void {
  const { store } = session
  const set = (loading: boolean) => store.getState().loading === loading || store.setState({ loading })
  let hasPicture = false
  /** What was paused on its way doesn't begin to play: it stands at its first picture. */
  const showStill = () => {
    if (hasPicture && playerStore.getState().pausedIntentionally)
      store.setState({ isPlayerReady: true, loading: false, isPaused: true })
  }
  onPlayerEvents(handle, {
    sourcechange() {
      hasPicture = false
    },
    canplay() {
      hasPicture = true
      showStill()
    },
    playing() {
      if (!session.run) return
      if (!playerStore.getState().adsPlaying) {
        session.run.playingSince ??= Date.now()
        session.run.retryMs = undefined
      }
      // A headset plays on, too, what the viewer has paused here.
      if (!handle.paused) playerStore.setState({ preventControlsFromHiding: false, pausedIntentionally: false })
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
      holdControls(session)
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
