import { isAndroidBased, isTV } from '../../base/app/device/platform'
import { Event } from '../../base/app/event'
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import { performanceStore } from '../../base/app/stores/performanceStore'
import { uiStore } from '../../base/app/stores/uiStore'
import { onPageHide } from '../../base/host/appState'
import { casting } from '../../base/host/casting'
import { onReachable } from '../../base/host/reachability'
import { findCurrentRadioProgram } from '../content/guide/radioProgram'
import { cancelPendingMiniPlayerPresses, supportsMiniPlayer } from '../content/playback/miniPlayerPress'
import { onAudioFocusRequest } from '../player/media/audioFocus'
import { endPreview } from '../player/previews/exclusivePreview'
import { audioCore } from './audioCore'
import { registerDestroyPlayer } from './audioPlayer'
import { type AudioState, audioStore, IDLE_AUDIO_STATE } from './audioStore'
import { listenToAppState } from './background'
import { AUDIO_ENDING_ROUTES, isAudioBlockedRoute } from './blockedRoutes'
import { listenToMediaKeys } from './mediaKeys'
import { openFullAudioPlayer } from './openFullAudioPlayer'
import { autoResumeUnit, listenToEngine, load, unloadAudio } from './playback'
import { endPlayingUnit, playingUnit } from './playingUnit'
import { flushEndedUnitSave, saveProgress, saveSpokenProgress } from './progress'
import { setRepeat, withPlayableUnit, withQueue } from './queue'
import { trackCurrentProgram } from './radio'
import { onUnitEnded, resumeQueueOnReconnect } from './skip'
import { passPaymentGates, startUnit } from './start'
import { onPause, pauseAudio, resume } from './transport'
import { getAudioTypeConfig, unitId } from './typeConfig'
import type { AudioContentState, AudioPlayerType, StartRequest } from './types'

let subscriptions: (() => void)[] | undefined

/** Returns false if neither the request nor the store has a `contentState`, or if an offer opens instead. */
export function startPlayer(request: StartRequest, afterPurchase?: () => void): boolean {
  const { type, launchedShuffled = false } = request
  const previous = audioStore.getState()
  const source = request.contentState ?? previous.contentState
  if (!source) return false
  const onAir = type === 'Radio' && source.item && findCurrentRadioProgram(source.item._id)
  const requested = request.contentState ? withQueue(type, { ...source, ...onAir }) : source
  if (request.contentState && !launchedShuffled && isPlayingUnit(type, requested)) {
    if (previous.isParentalLocked) retryLocked(previous)
    return true
  }
  const state = withPlayableUnit(type, requested)
  if (!passPaymentGates(state, afterPurchase ?? (() => playInBackground(request)))) return false

  // An audible preview that is still loading would pause the audio once it plays.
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

/** Also resumes a paused unit that isn't locked. */
export function startOrResume(request: StartRequest, afterPurchase?: () => void): boolean {
  if (!startPlayer(request, afterPurchase)) return false
  const { paused, isParentalLocked } = audioStore.getState()
  if (paused && !isParentalLocked) resume()
  return true
}

/** Starts a locked unit again, as the parental code may have been entered elsewhere meanwhile. */
function retryLocked({ type, contentState }: AudioState): void {
  if (type && contentState) void startUnit(type, contentState)
  if (audioStore.getState().paused) resume()
}

function isPlayingUnit(type: AudioPlayerType, { item, subItem, queue }: AudioContentState): boolean {
  const unit = playingUnit()
  if (unit?.type !== type || unit.state.item?._id !== item?._id) return false
  if (type === 'Playlist' && unit.state.queue !== queue) return false
  return type === 'Radio' || unitId(unit.state.subItem) === unitId(subItem)
}

function playInBackground(request: StartRequest): void {
  const route = getCurrentScreenNameByRef()
  if (isAudioBlockedRoute(route) || AUDIO_ENDING_ROUTES.includes(route) || !startOrResume(request)) return
  if (!supportsMiniPlayer()) openFullAudioPlayer()
}

/** Reads what to play from the type's adapter, and resets the adapter's shuffle flag. */
export function takeStartRequest(type: Exclude<AudioPlayerType, 'Playlist'>): StartRequest {
  const adapter = getContentAdapter(getAudioTypeConfig(type).contentType)
  const contentState = adapter.getNavState() as AudioContentState & { launchedShuffled?: boolean }
  const launchedShuffled = contentState.launchedShuffled === true
  if (launchedShuffled) adapter.setNavState({ launchedShuffled: false })
  return { type, contentState, launchedShuffled }
}

export function openInMiniPlayer(type: AudioPlayerType): void {
  if (type !== 'Playlist' && type !== 'Feed') playInBackground(takeStartRequest(type))
}

export function destroyPlayer(): void {
  cancelPendingMiniPlayerPresses()
  if (!subscriptions) return
  flushEndedUnitSave()
  saveProgress()
  endPlayingUnit()
  unloadAudio()
  // Without a player on the screen, the viewer couldn't stop casting.
  audioCore().core.endCasting()
  audioStore.setState(IDLE_AUDIO_STATE)
  for (const unsubscribe of subscriptions) unsubscribe()
  subscriptions = undefined
}

/** Also cancels the automatic resume of audio that is paused already. */
function pauseForVideo(): void {
  if (audioStore.getState().type) onPause()
}

function subscribe(): (() => void)[] {
  registerDestroyPlayer(destroyPlayer)
  return [
    () => registerDestroyPlayer(undefined),
    listenToEngine(unit => void onUnitEnded(unit)),
    listenToMediaKeys(destroyPlayer),
    trackCurrentProgram(),
    onAudioFocusRequest(() => (audioStore.getState().paused ? pauseAudio() : pauseForVideo())),
    onPageHide(flushEndedUnitSave),
    onPageHide(saveSpokenProgress),
    onReachable(onReconnect),
    resumeQueueOnReconnect(),
    listenToAppState(),
    Event.subscribe('routeChange', ({ route }) =>
      AUDIO_ENDING_ROUTES.includes(route) ? destroyPlayer() : isAudioBlockedRoute(route) && pauseForVideo(),
    ),
    uiStore.subscribe(({ hideNavbar }, before) => hideNavbar && !before.hideNavbar && pauseForVideo()),
    audioStore.subscribe(({ paused }, before) => paused && !before.paused && saveSpokenProgress()),
    performanceStore.subscribe(({ emergencyEpoch, flags }, before) => {
      const isNewEmergency = emergencyEpoch !== 0 && emergencyEpoch !== before.emergencyEpoch
      const mustEnd = (isNewEmergency && !flags.backgroundAudio) || (flags !== before.flags && !supportsMiniPlayer())
      if (mustEnd && !/player/i.test(getCurrentScreenNameByRef())) destroyPlayer()
    }),
    casting.onChange(() => {
      const canCastAudio = isAndroidBased() && !isTV() && !isAudioBlockedRoute(getCurrentScreenNameByRef())
      if (canCastAudio && casting.status() === 'Chromecast') audioCore().handle.joinChromecast()
    }),
  ]
}

function onReconnect(): void {
  const unit = playingUnit()
  if (unit?.pendingAutoResume) autoResumeUnit(unit)
  else if (unit?.timers.retry) void load(unit)
}
