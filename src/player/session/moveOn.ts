// Going from one title to another, and out of the player.
import { isPWA, isWeb, isWebBased } from '../../app/device/platform'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import { playerStore } from '../../app/stores/playerStore'
import { neighbourOf, type Step } from '../service/titles/neighbours'
import { CREDITS_SECONDS } from '../service/titles/titleProgress'
import { isOfChannel } from '../service/titles/videoTitle'
import type { Session } from './session'
import { startPlayer, stopPlayer } from './start'

export function leavePlayer(session: Session): void {
  const handle = session.playerHandle.current
  handle?.stopCasting()
  if (handle) handle.presentationMode = 'inline'
  stopPlayer(session)
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}

/** The back key puts the controls away first, unless they are all there is. */
export function onBackKey(session: Session): void {
  const { isPlayerReady, error, prepareNextEpisode } = session.store.getState()
  const { showControls, adsPlaying } = playerStore.getState()
  const isWebAd = adsPlaying && isWebBased()
  if (showControls && isPlayerReady && !error && !prepareNextEpisode && !isWebAd) session.controls.hideControls()
  else leavePlayer(session)
}

export function onBackButton(session: Session): void {
  const handle = session.playerHandle.current
  if (isPWA() && handle?.presentationMode === 'fullscreen') handle.presentationMode = 'inline'
  else leavePlayer(session)
}

/** `choose` writes the next title into the navigation state; what played before is stopped with its own state in place. */
export function playInstead(session: Session, choose: () => void): void {
  stopPlayer(session)
  choose()
  if (session.type === 'CatchupTV') Navigation.replace(ScreenNames.Channel_Player)
  else void startPlayer(session)
}

export const neighbour = ({ type, startType }: Session, step: Step) =>
  startType === 'trailer' ? undefined : neighbourOf(type, step)

export function playNeighbour(session: Session, step: Step): void {
  const next = neighbour(session, step)
  if (next) playInstead(session, next.choose)
}

export function playPreviousChannel(session: Session): void {
  const previous = session.history.getPreviousSource()
  if (!previous) return
  session.controls.hideControls()
  playInstead(session, () => contentStore.getState().setNavigationState('Channels', previous.data))
}

export function onEnd(session: Session): void {
  if (!isOfChannel(session.type) && neighbour(session, 1)) playNeighbour(session, 1)
  else leavePlayer(session)
}

/** The next episode is offered when the credits begin, but not to a viewer who started in them. */
export function noteEpisodePosition(session: Session, position: number): void {
  const { run, store, playerHandle } = session
  const handle = playerHandle.current
  if (session.type !== 'Series' || isPWA() || !run || !handle?.duration || store.getState().prepareNextEpisode) return
  if (Math.round(position) < Math.round(handle.duration - CREDITS_SECONDS)) run.hasSeenBody = true
  else if (run.hasSeenBody && !handle.paused && neighbour(session, 1)) {
    if (isWeb()) handle.presentationMode = 'inline'
    store.setState({ prepareNextEpisode: true, panel: undefined })
    session.controls.hideControls()
  }
}
