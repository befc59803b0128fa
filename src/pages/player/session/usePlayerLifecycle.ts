// Connects a session to its page, to the remote, and to the application's lifecycle.
import { useCallback, useEffect, useLayoutEffect, useState } from 'react'
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { onJitteredMinute } from '../../../base/app/clocks/minuteClock'
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { PROFILE_UPDATE_TIMEOUT_MS } from '../../../base/app/constants'
import { isPhone, isTablet, isTV } from '../../../base/app/device/platform'
import { Event } from '../../../base/app/event'
import { useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import { useFocusEffect } from '../../../base/app/routes/page'
import type { Route } from '../../../base/app/routes/routeTree'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { onNotificationPressed } from '../../../base/app/stores/notificationStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { appState, type ForegroundState, onAppState, onPageHide } from '../../../base/host/appState'
import { capabilities } from '../../../base/host/capabilities'
import { casting } from '../../../base/host/casting'
import { onPointerActivity } from '../../../base/host/input/pointerActivity'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'
import { isOfferOpen } from '../../../services/commerce/openOffer'
import { refreshTodaysGuideWhenDue } from '../../../services/content/guide/epgBundles'
import { perfSuppress, perfUnsuppress } from '../../../services/diagnostics/performance/busyPhases'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'
import { isOnDevice } from '../../../services/player/engine/streamSource'
import { mayAutoResume } from '../../../services/player/playbackRetry'
import { storedCopyOf } from '../../../services/player/titles/titleStream'
import { isBroadcastType, programSpanOf } from '../../../services/player/titles/videoTitle'
import { useReminderContext } from '../../../services/profiles/reminders/context'
import { whenPositionsLoaded } from '../../../services/profiles/selection/otherDevices'
import { savePositionIfChanged, saveProgress } from './progress'
import { createRemoteKeys } from './remoteKeys'
import type { Session } from './session'
import { updateSkipSegment } from './skipping'
import { continueSleepTimer, restartSleepTimer } from './sleepTimer'
import { isGivenUp, mustWait, onMinuteTick, restartPlayer, startPlayer, stopPlayer } from './start'
import { cancelChannelChoice, leavePlayer, onBackKey, updateNextEpisodeOffer } from './switchTitle'
import { pauseVideo, playVideo } from './transport'

/** Plays while the player's page is in front. */
export function usePlayerLifecycle(session: Session, route: Route): void {
  useFocusEffect(useCallback(() => runSession(session, route), [session, route]))
  useEffect(() => {
    perfSuppress('playback')
    return () => perfUnsuppress('playback')
  }, [])
  // The cleanup of `runSession` would be too late to save the position: the engine is already unmounted then.
  useLayoutEffect(() => () => saveProgress(session), [session])
  useFocusEffectBackHandler(() => {
    if (!cancelChannelChoice(session)) onBackKey(session)
    return true
  }, [session])
}

export function useRemoteEvents(session: Session): void {
  const [keys] = useState(() => createRemoteKeys(session))
  const { currentReminder } = useReminderContext()
  useTVRemoteHandler(event => {
    if (!currentReminder || event.eventKeyAction === 'up') keys.onKey(event)
  })
  // Ends a long seek when another page covers the player, because a covered page isn't notified when the key is
  // released.
  useFocusEffect(useCallback(() => keys.stopLongSeek, [keys]))
}

const startedRoutes = new WeakSet<Route>()

function runSession(session: Session, route: Route): () => void {
  const { store } = session
  if (session.isPlaylist && startedRoutes.has(route) && !session.viewing.restoreNavState) continueSleepTimer(session)
  else restartSleepTimer(session)
  if (startedRoutes.has(route) && session.viewing.restoreNavState) restartPlayer(session)
  else {
    const startType = route.params?.startType
    session.isTrailer = startType === 'trailer'
    startedRoutes.add(route)
    void startPlayer(session, startType === 'start')
  }

  const saving = setInterval(savePositionIfChanged, PROFILE_UPDATE_TIMEOUT_MS, session)
  const unsubscribers = [
    () => clearInterval(saving),
    onPageHide(() => saveProgress(session)),
    onAppState(state => onAppStateChange(session, state)),
    deviceStore.subscribe(({ isConnectedToNetwork }, before) => {
      if (isConnectedToNetwork !== before.isConnectedToNetwork) onConnectionChange(session, isConnectedToNetwork)
    }),
    casting.onChange(() => {
      const { stream } = store.getState()
      if (casting.status() && stream && isOnDevice(stream)) restartPlayer(session)
    }),
    Event.subscribe('player_reload', () => void startPlayer(session)),
    Event.subscribe('onPlayerTimeUpdate', position => {
      updateNextEpisodeOffer(session, position)
      updateSkipSegment(session, position)
    }),
    Event.subscribe('onSeekPositionUpdate', position => updateSkipSegment(session, position)),
    onNotificationPressed(() => leavePlayer(session)),
    onPointerActivity(() => restartSleepTimer(session)),
    isBroadcastType(session.type) ? onJitteredMinute(() => onMinuteTick(session)) : () => {},
  ]
  return () => {
    stopPlayer(session)
    for (const unsubscribe of unsubscribers) unsubscribe()
    session.clearTimers()
    session.endMeasuring?.()
    store.setState({ zapperIndex: undefined, osdNumber: undefined, showsSleepPrompt: false })
    session.controls.hideControls()
    playerStore.setState({ seekingEnabled: false })
  }
}

/** When the network is lost, a title that was streaming may continue from its local copy. */
export function onConnectionChange(session: Session, isConnected: boolean): void {
  const { title, stream, error, gate, isPlayerReady } = session.store.getState()
  // Includes pauses that don't set `pausedIntentionally`, such as through unplugged headphones or a locked phone.
  const isPaused = isPlayerReady && !error && session.playerHandle.current?.paused
  if (gate || isPaused || playerStore.getState().pausedIntentionally) return
  const copy = title && storedCopyOf(title)
  // A returning connection doesn't restart playback in the background: the device may be in the viewer's pocket.
  const canRestart = isConnected && error && !isGivenUp(session) && appState() === 'active'
  if (canRestart || (!isConnected && copy && copy.url !== stream?.url)) restartPlayer(session)
}

/** A channel may restart live after an absence that is longer than this. */
const STALE_AFTER_MS = 3600_000
/** When the application went to the background, by `elapsedTimeMs`. */
let hiddenAt = 0

function isProgramStale({ store, type, playback }: Session): boolean {
  const { seekingEnabled, pausedIntentionally } = playerStore.getState()
  // On a channel that can't be paused, the end of the programme doesn't matter.
  const end = seekingEnabled ? (programSpanOf(store.getState().title?.program)?.end ?? Infinity) : 0
  // A title that was paused before it played has no position to keep.
  const keepsPosition = pausedIntentionally && playback?.playingSince && !isPhone() && !isTablet()
  const wasAwayForLong = elapsedTimeMs() - hiddenAt > STALE_AFTER_MS
  return type === 'Channels' && !keepsPosition && wasAwayForLong && serviceTimeMs() - 1000 * end > STALE_AFTER_MS
}

async function restartLive(session: Session, shouldPlay: boolean): Promise<void> {
  const { playback } = session
  // The guide may still be yesterday's, which lacks today's programmes.
  await refreshTodaysGuideWhenDue()
  if (session.playback !== playback) return
  const isUnwanted = shouldPlay ? mustWait(session) : session.playerHandle.current?.paused !== false
  // Not `restartPlayer`: this is a new viewing, with its own ad.
  session.viewing.restoreNavState?.()
  void startPlayer(session)
  if (isUnwanted) pauseVideo(session)
}

/** Resumes playback after a short wait for positions from other devices. */
async function resumeAfterSync(session: Session): Promise<void> {
  const { playback } = session
  await whenPositionsLoaded()
  if (session.playback === playback && !mustWait(session)) playVideo(session)
}

export function onAppStateChange(session: Session, state: ForegroundState): void {
  const { stream, error } = session.store.getState()
  if (state === 'background') {
    hiddenAt = elapsedTimeMs()
    saveProgress(session)
    if (capabilities().closesPlayerInBackground) leavePlayer(session)
    else if (isTV()) session.playerHandle.current?.pause()
    else {
      // An open offer to buy something may be part of a panel or the controls, which then stay open.
      if (!isOfferOpen()) {
        session.store.setState({ panel: undefined })
        session.controls.hideControls()
      }
      Reporting.sendReport('action', { actionType: ActionType.PLAYER_PIP })
    }
    return
  }
  // Returning to the application shows that somebody is watching.
  restartSleepTimer(session)
  const { seekingEnabled, adsPlaying, pausedIntentionally } = playerStore.getState()
  const cannotPause = !seekingEnabled || (adsPlaying && !pausedIntentionally)
  const resumes = isTV() || (cannotPause && mayAutoResume(hiddenAt))
  if (stream && !error && session.playerHandle.current?.paused) {
    const isStale = isProgramStale(session)
    // Set again if the viewer pauses before playback resumes.
    if (resumes) playerStore.setState({ pausedIntentionally: false })
    if (isStale) void restartLive(session, resumes)
    else if (resumes) void resumeAfterSync(session)
  }
  session.controls.showControls()
}
