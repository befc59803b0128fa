// Ties a session to its page, to the keys and to the life of the application.
import { useCallback, useEffect, useLayoutEffect, useState } from 'react'
import { onOwnMinute } from '../../app/clocks/minuteClock'
import { serviceNow, serviceTime } from '../../app/clocks/serviceClock'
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
import { followTodaysGuide } from '../../content/guide/epgBundles'
import { perfSuppress, perfUnsuppress } from '../../diagnostics/service/performance/suppress'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { abilities } from '../../host/abilities'
import { appState, type ForegroundState, onAppState, onPageHide } from '../../host/appState'
import { casting } from '../../host/casting'
import { onPointer } from '../../host/input/pointerSigns'
import { useReminderContext } from '../../profiles/service/reminders/reminderContext'
import { whenPlacesAreKnown } from '../../profiles/service/selection/otherDevices'
import { isOnDevice } from '../service/engine/streamSource'
import { storedCopyOf } from '../service/titles/titleStream'
import { isOfChannel, spanOf } from '../service/titles/videoTitle'
import { goesOnByItself } from '../service/tryingAgain'
import { leavePlayer, noteEpisodePosition, onBackKey, takeBackChoice } from './moveOn'
import { noteProgress, saveProgress } from './progress'
import { createRemoteKeys } from './remoteKeys'
import type { Session } from './session'
import { noteSkipSegment } from './skipping'
import { goOnWaiting, restartSleepTimer } from './sleepTimer'
import { followClock, restartPlayer, startPlayer, stopPlayer } from './start'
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
    if (!takeBackChoice(session)) onBackKey(session)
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
  if (session.isPlaylist && startedRoutes.has(route) && !session.nameOwnTitle) goOnWaiting(session)
  else restartSleepTimer(session)
  if (startedRoutes.has(route) && session.nameOwnTitle) restartPlayer(session)
  else {
    session.startType = String(route.params?.startType ?? '')
    startedRoutes.add(route)
    void startPlayer(session)
  }

  const saving = setInterval(noteProgress, PROFILE_UPDATE_TIMEOUT_MS, session)
  const ends = [
    () => clearInterval(saving),
    onPageHide(() => saveProgress(session)),
    onAppState(state => followAppState(session, state)),
    deviceStore.subscribe(({ isConnectedToNetwork }, before) => {
      if (isConnectedToNetwork !== before.isConnectedToNetwork) followConnection(session, isConnectedToNetwork)
    }),
    casting.onChange(() => {
      const { stream } = store.getState()
      if (casting.status() && stream && isOnDevice(stream)) restartPlayer(session)
    }),
    Event.subscribe('player_reload', () => void startPlayer(session)),
    Event.subscribe('onPlayerTimeUpdate', (position: number) => {
      noteEpisodePosition(session, position)
      noteSkipSegment(session, position)
    }),
    Event.subscribe('onSeekPositionUpdate', (position: number) => noteSkipSegment(session, position)),
    onNotificationPressed(() => leavePlayer(session)),
    onPointer(() => restartSleepTimer(session)),
    isOfChannel(session.type) ? onOwnMinute(() => followClock(session)) : () => {},
  ]
  return () => {
    stopPlayer(session)
    for (const end of ends) end()
    session.endTimers()
    session.endMeasuring?.()
    store.setState({ zapperIndex: undefined, osdNumber: undefined, asksIfAwake: false })
    session.controls.hideControls()
    playerStore.setState({ seekingEnabled: false })
  }
}

/** What has failed goes on when the network is back. Without one, a title that is on the device goes on from there. */
export function followConnection(session: Session, isConnected: boolean): void {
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
  const end = seekingEnabled ? (spanOf(store.getState().title?.programme)?.end ?? Infinity) : 0
  // What was only held back has shown nothing that one could go on from.
  const keepsPlace = pausedIntentionally && run?.playingSince && !isPhone() && !isTablet()
  return type === 'Channels' && !keepsPlace && serviceNow() - Math.max(end, leftAt) > LONG_OVER_SECONDS
}

async function showWhatIsOn(session: Session, plays: boolean): Promise<void> {
  const { run } = session
  // By yesterday's guide it would start without its programme.
  await followTodaysGuide()
  if (session.run !== run) return
  const hasPressedPlay = session.playerHandle.current?.paused === false
  // Another viewing, with an ad of its own.
  session.nameOwnTitle?.()
  void startPlayer(session)
  if (!plays && !hasPressedPlay) pauseVideo(session)
}

/** What other devices have changed is being read just now. */
async function goOn(session: Session): Promise<void> {
  const { run } = session
  await whenPlacesAreKnown()
  if (session.run === run) playVideo(session)
}

export function followAppState(session: Session, state: ForegroundState): void {
  const { stream, error } = session.store.getState()
  if (state === 'background') {
    leftAt = serviceNow()
    saveProgress(session)
    if (abilities().closesHiddenFilm) leavePlayer(session)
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
  const resumes = isTV() || (cannotPause && goesOnByItself(leftAt * 1000, serviceTime()))
  if (stream && !error && session.playerHandle.current?.paused) {
    if (isLongOver(session)) void showWhatIsOn(session, resumes)
    else if (resumes) void goOn(session)
  }
  session.controls.showControls()
}
