// Going from one title to another, and out of the player.
import { NEXT_PREV_NON_LIVE_DWELL_MS } from '../../app/constants'
import { isBrowser, isPWA, isWeb, isWebBased } from '../../app/device/platform'
import { isLiveType } from '../../app/items/contentTypes'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import { playerStore } from '../../app/stores/playerStore'
import { isBackButtonPress } from '../../host/input/backButton'
import { neighbourOf, type Step } from '../service/titles/neighbours'
import { CREDITS_SECONDS } from '../service/titles/titleProgress'
import { playlistNeighbour, videoPlaylistQueue } from '../service/titles/videoPlaylist'
import { isBroadcastType } from '../service/titles/videoTitle'
import type { Session } from './session'
import { onNoStream, startPlayer, stopPlayer } from './start'

export function leavePlayer(session: Session): void {
  const handle = session.playerHandle.current
  stopPlayer(session)
  if (handle?.castingStatus()) {
    // So that it isn't heard here for a moment.
    handle.pause()
    handle.stopCasting()
  }
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}

/** The back key puts the controls away first, unless they are all there is. Without them, the arrows change the channel. */
export function onBackKey(session: Session): void {
  const { isPlayerReady, error, prepareNextEpisode } = session.store.getState()
  const { showControls, adsPlaying } = playerStore.getState()
  const isWebAd = adsPlaying && isWebBased()
  const hasMore = session.type === 'Channels' || (isPlayerReady && !error && !prepareNextEpisode)
  // The mouse has brought them up on its way to the browser's own button.
  const isByMouse = isBrowser() && isBackButtonPress()
  if (showControls && hasMore && !isWebAd && !isByMouse) session.controls.hideControls()
  else onBackButton(session)
}

/** On a phone, full screen leads back to the page that the picture shares with its controls. */
export function onBackButton(session: Session): void {
  const handle = session.playerHandle.current
  if (isPWA() && handle?.presentationMode === 'fullscreen') handle.presentationMode = 'inline'
  else leavePlayer(session)
}

/** The channel that is being chosen. True when there was one. */
export function cancelChannelChoice(session: Session): boolean {
  const { osdNumber, zapperIndex } = session.store.getState()
  if (osdNumber === undefined && !zapperIndex) return false
  for (const timer of ['digits', 'zap', 'preload'] as const) session.timer(timer)
  session.store.setState({ osdNumber: undefined, zapperIndex: undefined })
  return true
}

/** `choose` writes the next title into the navigation state; what played before is stopped with its own state in place. */
export function switchTitle(session: Session, choose: () => void): void {
  cancelChannelChoice(session)
  stopPlayer(session)
  const entry = videoPlaylistQueue()?.current()
  choose()
  // Another entry gets a player of its own.
  if (session.isPlaylist && videoPlaylistQueue()?.current() !== entry) return
  if (session.type === 'CatchupTV') Navigation.replace(ScreenNames.Channel_Player)
  else void startPlayer(session)
}

/** For a title that comes by itself: the viewer goes on choosing in an open panel, unless the new one asks for something. */
export function switchTitleBehindPanel(session: Session, choose: () => void): void {
  const { panel, panelOpener } = session.store.getState()
  switchTitle(session, choose)
  if (panel) session.store.setState(now => (now.panel ? now : { panel, panelOpener }))
}

export function neighbourInSession({ type, isPlaylist, startType }: Session, step: Step) {
  if (startType === 'trailer') return undefined
  return isPlaylist ? playlistNeighbour(step) : neighbourOf(type, step)
}

export function playNeighbour(session: Session, step: Step): void {
  const next = neighbourInSession(session, step)
  if (!next) {
    const { type, isPlaylist, startType } = session
    if (type === 'Shorts' && !isPlaylist && startType !== 'trailer' && step > 0) leavePlayer(session)
    return
  }
  // What was only skipped leaves no trace.
  if (Date.now() - (session.run?.playingSince ?? 0) < NEXT_PREV_NON_LIVE_DWELL_MS) session.run = undefined
  switchTitle(session, next.choose)
}

/** A channel shows what is on now; in catch-up, the programme that was left goes on. */
export function playPreviousChannel(session: Session): void {
  const previous = session.history.getPreviousSource()
  if (!previous) return
  session.controls.hideControls()
  cancelChannelChoice(session)
  stopPlayer(session)
  contentStore.getState().setNavigationState('Channels', previous.data)
  void startPlayer(session)
}

export function onEnd(session: Session): void {
  const { title } = session.store.getState()
  const next = session.isPlaylist
    ? playlistNeighbour(1, true)
    : !isBroadcastType(session.type) && neighbourInSession(session, 1)
  // A broadcast has no end: its encoder may only be starting anew.
  if (session.run && title && isLiveType(title.type) && !title.isTrailer) {
    session.run.hasEnded = true
    onNoStream(session, title)
  } else if (next) switchTitleBehindPanel(session, next.choose)
  else leavePlayer(session)
}

/** The next episode is offered when the credits begin, but not to a viewer who started in them. */
export function updateNextEpisodeOffer(session: Session, position: number): void {
  const { run, store, playerHandle } = session
  const handle = playerHandle.current
  if (
    session.type !== 'Series' ||
    session.isPlaylist ||
    isPWA() ||
    !run ||
    !handle?.duration ||
    store.getState().prepareNextEpisode
  )
    return
  if (Math.round(position) < Math.round(handle.duration - CREDITS_SECONDS)) run.hasSeenBody = true
  else if (run.hasSeenBody && !handle.paused && neighbourInSession(session, 1)) {
    if (isWeb()) handle.presentationMode = 'inline'
    store.setState({ prepareNextEpisode: true, panel: undefined })
    session.controls.hideControls()
  }
}
