// Switches from one title to another, and leaves the player.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { NEXT_PREV_NON_LIVE_DWELL_MS } from '../../../base/app/constants'
import { isBrowser, isPWA, isWeb, isWebBased } from '../../../base/app/device/platform'
import { isLiveType } from '../../../base/app/items/contentTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { contentStore } from '../../../base/app/stores/contentStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { isBackButtonPress } from '../../../base/host/input/backButton'
import { neighbourOf, type Step } from '../../../services/player/titles/neighbours'
import { CREDITS_SECONDS } from '../../../services/player/titles/titleProgress'
import { playlistNeighbour, videoPlaylistQueue } from '../../../services/player/titles/videoPlaylist'
import { isBroadcastType } from '../../../services/player/titles/videoTitle'
import type { Session } from './session'
import { onNoStream, startPlayer, stopPlayer } from './start'

export function leavePlayer(session: Session): void {
  const handle = session.playerHandle.current
  stopPlayer(session)
  if (handle?.castingStatus()) {
    // Without this pause, the audio would briefly play on this device when casting stops.
    handle.pause()
    handle.stopCasting()
  }
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}

/** After an error, Back still hides the controls of a channel: the arrow keys zap while the controls are hidden. */
export function onBackKey(session: Session): void {
  const { isPlayerReady, error, prepareNextEpisode } = session.store.getState()
  const { showControls, adsPlaying } = playerStore.getState()
  const isWebAd = adsPlaying && isWebBased()
  const canHideControls = session.type === 'Channels' || (isPlayerReady && !error && !prepareNextEpisode)
  // The browser's back button doesn't just hide the controls, because the mouse has shown them on its way there.
  const isByMouse = isBrowser() && isBackButtonPress()
  if (showControls && canHideControls && !isWebAd && !isByMouse) session.controls.hideControls()
  else onBackButton(session)
}

/** Leaves the player or, in a phone's browser, first full screen. */
export function onBackButton(session: Session): void {
  const handle = session.playerHandle.current
  if (isPWA() && handle?.presentationMode === 'fullscreen') handle.presentationMode = 'inline'
  else leavePlayer(session)
}

/** Returns whether there was a choice to cancel. */
export function cancelChannelChoice(session: Session): boolean {
  const { osdNumber, zapperIndex } = session.store.getState()
  if (osdNumber === undefined && !zapperIndex) return false
  for (const timer of ['digits', 'zap', 'preload'] as const) session.timer(timer)
  session.store.setState({ osdNumber: undefined, zapperIndex: undefined })
  return true
}

/** `choose` writes the next title into the navigation state. */
export function switchTitle(session: Session, choose: () => void): void {
  cancelChannelChoice(session)
  stopPlayer(session)
  const entry = videoPlaylistQueue()?.current()
  choose()
  // The playlist opens another entry in a player of its own, so this player doesn't start it.
  if (session.isPlaylist && videoPlaylistQueue()?.current() !== entry) return
  if (session.type === 'CatchupTV') Navigation.replace(ScreenNames.Channel_Player)
  else void startPlayer(session)
}

/** Keeps an open panel, unless the new title opens one itself, such as the dialog for the parental code. */
export function switchTitleBehindPanel(session: Session, choose: () => void): void {
  const { panel, panelOpener } = session.store.getState()
  switchTitle(session, choose)
  if (panel) session.store.setState(state => (state.panel ? state : { panel, panelOpener }))
}

export function neighbourInSession({ type, isPlaylist, isTrailer }: Session, step: Step) {
  if (isTrailer) return undefined
  return isPlaylist ? playlistNeighbour(step) : neighbourOf(type, step)
}

export function playNeighbour(session: Session, step: Step): void {
  const next = neighbourInSession(session, step)
  if (!next) {
    const { type, isPlaylist, isTrailer } = session
    if (type === 'Shorts' && !isPlaylist && !isTrailer && step > 0) leavePlayer(session)
    return
  }
  // A skip this soon after the title began to play doesn't save its position.
  if (elapsedTimeMs() - (session.playback?.playingSince ?? 0) < NEXT_PREV_NON_LIVE_DWELL_MS)
    session.playback = undefined
  switchTitle(session, next.choose)
}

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
  // A live stream may have ended because its encoder restarts, so the player waits for its return.
  if (title && isLiveType(title.type) && !title.isTrailer) onNoStream(session, true)
  else if (next) switchTitleBehindPanel(session, next.choose)
  else leavePlayer(session)
}

export function updateNextEpisodeOffer(session: Session, position: number): void {
  const { viewing, store, playerHandle } = session
  const handle = playerHandle.current
  if (
    session.type !== 'Series' ||
    session.isPlaylist ||
    isPWA() ||
    !handle?.duration ||
    store.getState().prepareNextEpisode
  )
    return
  if (Math.round(position) < Math.round(handle.duration - CREDITS_SECONDS)) viewing.hasPlayedBeforeCredits = true
  else if (viewing.hasPlayedBeforeCredits && !handle.paused && neighbourInSession(session, 1)) {
    if (isWeb()) handle.presentationMode = 'inline'
    store.setState({ prepareNextEpisode: true, panel: undefined })
    session.controls.hideControls()
  }
}
