// What a session makes of its engine's news.
import { playerStore } from '../../app/stores/playerStore'
import { onPlayerEvents, type PlayerHandle } from '../service/engine/playerHandle'
import { onEnd } from './moveOn'
import type { Session } from './session'
import { pauseVideo } from './transport'

/** Ends with the handle. */
export function followEngine(session: Session, handle: PlayerHandle): void {
  const { store } = session
  const set = (loading: boolean) => store.getState().loading === loading || store.setState({ loading })
  let hasPicture = false
  /** What was paused on its way doesn't begin to play: it stands at its first picture. */
  const showStill = () => {
    if (hasPicture && playerStore.getState().pausedIntentionally)
      store.setState({ isPlayerReady: true, loading: false })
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
      playerStore.setState({ preventControlsFromHiding: false })
      store.setState(({ zapperIndex }) => ({
        isPlayerReady: true,
        loading: false,
        zapperIndex: zapperIndex || undefined,
      }))
    },
    pause() {
      showStill()
      if (!store.getState().isPlayerReady) return
      if (session.run) session.run.hasLeftLiveEdge = true
      set(false)
      playerStore.setState({ preventControlsFromHiding: true })
    },
    autoplayrefused() {
      store.setState({ isPlayerReady: true, loading: false })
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
