// The life of the audio service: a start wakes it, and until it is stopped it listens to what goes on around it.
import { isAndroidBased, isTV } from '../../app/device/platform'
import { Event } from '../../app/event'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { performanceStore } from '../../app/stores/performanceStore'
import { uiStore } from '../../app/stores/uiStore'
import { findCurrentRadioProgram } from '../../content/guide/radioProgram'
import { cancelPendingMiniPlayerPresses, hasMiniPlayer } from '../../content/playback/miniPlayerPress'
import { onPageHide } from '../../host/appState'
import { casting } from '../../host/casting'
import { onReachable } from '../../host/reachability'
import { onAudioFocusRequest } from '../../player/service/media/audioFocus'
import { endPreview } from '../../player/service/previews/exclusivePreview'
import { audioCore } from './audioCore'
import { registerDestroyPlayer } from './audioPlayerContext'
import { audioStore, IDLE } from './audioStore'
import type { AudioContentState, AudioPlayerType, StartRequest } from './audioTypes'
import { followAppState } from './background'
import { AUDIO_ENDING_ROUTES, isAudioBlockedRoute } from './blockedRoutes'
import { kindOf, unitId } from './kinds'
import { followMediaKeys } from './mediaKeys'
import { openFullAudioPlayer } from './openFullAudioPlayer'
import { autoResumeUnit, followEngine, load, unload } from './playback'
import { endPlayingUnit, playingUnit } from './playingUnit'
import { flushEndedUnit, saveProgress, saveSpokenProgress } from './progress'
import { setRepeat, withPlayableUnit, withQueue } from './queue'
import { followProgram } from './radio'
import { checkEntitlement, startUnit } from './start'
import { onUnitEnded, resumeQueueOnReconnect } from './steps'
import { onPause, pauseAudio, resume } from './transport'

let subscriptions: (() => void)[] | undefined

/**
 * Plays the unit that the request names, unless it is the one that plays. False: it isn't paid for; the offer is open,
 * and nothing else has changed.
 */
export function startPlayer(request: StartRequest, afterPurchase?: () => void): boolean {
  const { type, launchedShuffled = false } = request
  const held = audioStore.getState()
  const given = request.contentState ?? held.contentState
  if (!given) return false
  const onAir = type === 'Radio' && given.item && findCurrentRadioProgram(given.item._id)
  const asked = request.contentState ? withQueue(type, { ...given, ...onAir }) : given
  if (request.contentState && !launchedShuffled && isInEngine(type, asked)) {
    if (playingUnit()?.phase === 'broken' || held.isParentalLocked) retry()
    return true
  }
  const state = withPlayableUnit(type, asked)
  if (!checkEntitlement(state, afterPurchase ?? (() => playInBackground(request)))) return false

  // Also one that is still loading: it would take the sound away again.
  endPreview()
  saveSpokenProgress()
  subscriptions ??= subscribe()
  void startUnit(type, state)
  if (request.contentState) {
    audioStore.setState({ isShuffled: launchedShuffled })
    setRepeat('off')
  }
  return true
}

/** For what the viewer presses: it is heard, also when it only stood paused. */
export function startOrResume(request: StartRequest, afterPurchase?: () => void): boolean {
  if (!startPlayer(request, afterPurchase)) return false
  const { paused, isParentalLocked } = audioStore.getState()
  if (paused && !isParentalLocked) resume()
  return true
}

/** The code may have been entered elsewhere meanwhile. */
function retry(): void {
  const { type, contentState, isParentalLocked } = audioStore.getState()
  if (isParentalLocked && type && contentState) void startUnit(type, contentState)
  if (audioStore.getState().paused) resume()
}

function isInEngine(type: AudioPlayerType, { item, subItem, queue }: AudioContentState): boolean {
  const unit = playingUnit()
  if (unit?.type !== type || unit.state.item?._id !== item?._id) return false
  if (type === 'Playlist' && unit.state.queue !== queue) return false
  return type === 'Radio' || unitId(unit.state.subItem) === unitId(subItem)
}

function playInBackground(request: StartRequest): void {
  const route = getCurrentScreenNameByRef()
  if (isAudioBlockedRoute(route) || AUDIO_ENDING_ROUTES.includes(route) || !startOrResume(request)) return
  if (!hasMiniPlayer()) openFullAudioPlayer()
}

/** What the adapter of the kind has been given to play. A shuffled start counts once. */
export function requestFromNavigation(type: Exclude<AudioPlayerType, 'Playlist'>): StartRequest {
  const adapter = getContentAdapter(kindOf(type).contentType)
  const contentState = adapter.getNavState() as AudioContentState & { launchedShuffled?: boolean }
  const launchedShuffled = contentState.launchedShuffled === true
  if (launchedShuffled) adapter.setNavState({ launchedShuffled: false })
  return { type, contentState, launchedShuffled }
}

export function openInMiniPlayer(type: AudioPlayerType): void {
  if (type !== 'Playlist' && type !== 'Feed') playInBackground(requestFromNavigation(type))
}

export function destroyPlayer(): void {
  cancelPendingMiniPlayerPresses()
  if (!subscriptions) return
  flushEndedUnit()
  saveProgress()
  endPlayingUnit()
  unload()
  // Nothing would be left on screen to do it with.
  audioCore().core.endCasting()
  audioStore.setState(IDLE)
  for (const end of subscriptions) end()
  subscriptions = undefined
}

/** Also when it is paused already: a broken line must not bring it back. */
function pauseForVideo(): void {
  if (audioStore.getState().type) onPause()
}

function subscribe(): (() => void)[] {
  registerDestroyPlayer(destroyPlayer)
  return [
    () => registerDestroyPlayer(undefined),
    followEngine(unit => void onUnitEnded(unit)),
    followMediaKeys(destroyPlayer),
    followProgram(),
    onAudioFocusRequest(() => (audioStore.getState().paused ? pauseAudio() : pauseForVideo())),
    onPageHide(flushEndedUnit),
    onPageHide(saveSpokenProgress),
    onReachable(onNetworkBack),
    resumeQueueOnReconnect(),
    followAppState(),
    Event.subscribe('routeChange', ({ route }: { route: string }) =>
      AUDIO_ENDING_ROUTES.includes(route) ? destroyPlayer() : isAudioBlockedRoute(route) && pauseForVideo(),
    ),
    uiStore.subscribe(({ hideNavbar }, before) => hideNavbar && !before.hideNavbar && pauseForVideo()),
    audioStore.subscribe(({ paused }, before) => paused && !before.paused && saveSpokenProgress()),
    performanceStore.subscribe(({ emergencyEpoch, flags }, before) => {
      const isNew = emergencyEpoch !== 0 && emergencyEpoch !== before.emergencyEpoch
      const mustEnd = (isNew && !flags.backgroundAudio) || (flags !== before.flags && !hasMiniPlayer())
      if (mustEnd && !/player/i.test(getCurrentScreenNameByRef())) destroyPlayer()
    }),
    casting.onChange(() => {
      const isOurs = isAndroidBased() && !isTV() && !isAudioBlockedRoute(getCurrentScreenNameByRef())
      if (isOurs && casting.status() === 'Chromecast') audioCore().handle.joinChromecast()
    }),
  ]
}

function onNetworkBack(): void {
  const unit = playingUnit()
  if (unit?.awaits) autoResumeUnit(unit)
  else if (unit?.timers.retry) void load(unit)
}
