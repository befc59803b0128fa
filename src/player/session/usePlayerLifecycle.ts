// Ties a session to its page, to the keys and to the life of the application.
import { useCallback, useEffect, useLayoutEffect, useState } from 'react'
import { onJitteredMinute } from '../../app/clocks/minuteClock'
import { serviceTimeMs, serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { PROFILE_UPDATE_TIMEOUT_MS } from '../../app/constants'
import { isPhone, isTablet, isTV } from '../../app/device/platform'
import { Event } from '../../app/event'
import { useFocusEffectBackHandler } from '../../app/routes/backHandler'
import { useFocusEffect } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { deviceStore } from '../../app/stores/deviceStore'
import { onNotificationPressed } from '../../app/stores/notificationStore'
import { playerStore } from '../../app/stores/playerStore'
import { isOfferOpen } from '../../commerce/service/openOffer'
import { refreshTodaysGuideWhenDue } from '../../content/guide/epgBundles'
import { perfSuppress, perfUnsuppress } from '../../diagnostics/service/performance/suppress'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../diagnostics/service/reports/reportTypes'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { appState, type ForegroundState, onAppState, onPageHide } from '../../host/appState'
import { capabilities } from '../../host/capabilities'
import { casting } from '../../host/casting'
import { onPointerActivity } from '../../host/input/pointerActivity'
import { useReminderContext } from '../../profiles/service/reminders/reminderContext'
import { whenPositionsLoaded } from '../../profiles/service/selection/otherDevices'
import { isOnDevice } from '../service/engine/streamSource'
import { mayAutoResume } from '../service/playbackRetry'
import { storedCopyOf } from '../service/titles/titleStream'
import { isBroadcastType, programSpanOf } from '../service/titles/videoTitle'
import { savePositionIfChanged, saveProgress } from './progress'
import { createRemoteKeys } from './remoteKeys'
import type { Session } from './session'
import { updateSkipSegment } from './skipping'
import { continueSleepTimer, restartSleepTimer } from './sleepTimer'
import { onMinuteTick, restartPlayer, startPlayer, stopPlayer } from './start'
import { cancelChannelChoice, leavePlayer, onBackKey, updateNextEpisodeOffer } from './switchTitle'
import { pauseVideo, playVideo } from './transport'

/** It plays while its page is in front, and begins anew when the route is opened anew. */
export function usePlayerLifecycle(session: Session, route: Route): void {
  useFocusEffect(useCallback(() => runSession(session, route), [session, route]))
  useEffect(() => {
    perfSuppress('playback')
    return () => perfUnsuppress('playback')
  }, [])
  // When a page is closed from outside, the engine is gone by the time that the session ends.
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
  // A covered page doesn't hear that the key is let go.
  useFocusEffect(useCallback(() => keys.stopLongSeek, [keys]))
}

const startedRoutes = new WeakSet<Route>()

function runSession(session: Session, route: Route): () => void {
  const { store } = session
  if (session.isPlaylist && startedRoutes.has(route) && !session.restoreNavState) continueSleepTimer(session)
  else restartSleepTimer(session)
  if (startedRoutes.has(route) && session.restoreNavState) restartPlayer(session)
  else {
    session.startType = String(route.params?.startType ?? '')
    startedRoutes.add(route)
    void startPlayer(session)
  }

  const saving = setInterval(savePositionIfChanged, PROFILE_UPDATE_TIMEOUT_MS, session)
  const ends = [
    () => clearInterval(saving),
    onPageHide(() => saveProgress(session)),
    onAppState(state => followAppState(session, state)),
    deviceStore.subscribe(({ isConnectedToNetwork }, before) => {
      if (isConnectedToNetwork !== before.isConnectedToNetwork) onConnectionChange(session, isConnectedToNetwork)
    }),
    casting.onChange(() => {
      const { stream } = store.getState()
      if (casting.status() && stream && isOnDevice(stream)) restartPlayer(session)
    }),
    Event.subscribe('player_reload', () => void startPlayer(session)),
    Event.subscribe('onPlayerTimeUpdate', (position: number) => {
      updateNextEpisodeOffer(session, position)
      updateSkipSegment(session, position)
    }),
    Event.subscribe('onSeekPositionUpdate', (position: number) => updateSkipSegment(session, position)),
    onNotificationPressed(() => leavePlayer(session)),
    onPointerActivity(() => restartSleepTimer(session)),
    isBroadcastType(session.type) ? onJitteredMinute(() => onMinuteTick(session)) : () => {},
  ]
  return () => {
    stopPlayer(session)
    for (const end of ends) end()
    session.endTimers()
    session.endMeasuring?.()
    store.setState({ zapperIndex: undefined, osdNumber: undefined, showsSleepPrompt: false })
    session.controls.hideControls()
    playerStore.setState({ seekingEnabled: false })
  }
}

/** What has failed goes on when the network is back. Without one, a title that is on the device goes on from there. */
export function onConnectionChange(session: Session, isConnected: boolean): void {
  const { title, stream, error, gate, isPlayerReady } = session.store.getState()
  // Headphones and a locked phone pause it without a word.
  const isPaused = isPlayerReady && !error && session.playerHandle.current?.paused
  if (gate || isPaused || playerStore.getState().pausedIntentionally) return
  const copy = title && storedCopyOf(title)
  // Nothing begins to play in a pocket.
  const isBack = isConnected && error && appState() === 'active'
  if (isBack || (!isConnected && copy && copy.url !== stream?.url)) restartPlayer(session)
}

/** Whoever is away for so long, and comes back so long after a programme's end, wants what is on now. */
const LONG_OVER_SECONDS = 3600
let leftAt = 0

function isLongOver({ store, type, run }: Session): boolean {
  const { seekingEnabled, pausedIntentionally } = playerStore.getState()
  // Where nobody can be behind, the clock has named today's programme already.
  const end = seekingEnabled ? (programSpanOf(store.getState().title?.program)?.end ?? Infinity) : 0
  // What was only held back has shown nothing that one could go on from.
  const keepsPlace = pausedIntentionally && run?.playingSince && !isPhone() && !isTablet()
  return type === 'Channels' && !keepsPlace && serviceTimeSeconds() - Math.max(end, leftAt) > LONG_OVER_SECONDS
}

async function showWhatIsOn(session: Session, plays: boolean): Promise<void> {
  const { run } = session
  // By yesterday's guide it would start without its programme.
  await refreshTodaysGuideWhenDue()
  if (session.run !== run) return
  const hasPressedPlay = session.playerHandle.current?.paused === false
  // Another viewing, with an ad of its own.
  session.restoreNavState?.()
  void startPlayer(session)
  if (!plays && !hasPressedPlay) pauseVideo(session)
}

/** What other devices have changed is being read just now. */
async function goOn(session: Session): Promise<void> {
  const { run } = session
  await whenPositionsLoaded()
  if (session.run === run) playVideo(session)
}

export function followAppState(session: Session, state: ForegroundState): void {
  const { stream, error } = session.store.getState()
  if (state === 'background') {
    leftAt = serviceTimeSeconds()
    saveProgress(session)
    if (capabilities().closesHiddenFilm) leavePlayer(session)
    else if (isTV()) session.playerHandle.current?.pause()
    else {
      // A panel or the controls may draw the offer.
      if (!isOfferOpen()) {
        session.store.setState({ panel: undefined })
        session.controls.hideControls()
      }
      Reporting.sendReport('action', { actionType: ActionType.PLAYER_PIP })
    }
    return
  }
  // Somebody has switched it on.
  restartSleepTimer(session)
  const { seekingEnabled, adsPlaying, pausedIntentionally } = playerStore.getState()
  const cannotPause = !seekingEnabled || (adsPlaying && !pausedIntentionally)
  const resumes = isTV() || (cannotPause && mayAutoResume(leftAt * 1000, serviceTimeMs()))
  if (stream && !error && session.playerHandle.current?.paused) {
    if (isLongOver(session)) void showWhatIsOn(session, resumes)
    else if (resumes) void goOn(session)
  }
  session.controls.showControls()
}
