// Starts a title: checks its gates and finds its stream and position. A start that a newer one has replaced changes
// nothing.

import { awakeTimeMs, elapsedTimeMs } from '../../app/clocks/deviceClock'
import { jitter } from '../../app/clocks/jitter'
import { serviceTimeMs, serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { isPWA } from '../../app/device/platform'
import { isLiveType } from '../../app/items/contentTypes'
import { Navigation } from '../../app/routes/navigation'
import { contentStore } from '../../app/stores/contentStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { playerStore } from '../../app/stores/playerStore'
import { refreshStreamAddresses } from '../../content/catalogue/catalogueItems'
import { findCurrentChannelProgram } from '../../content/guide/channelProgram'
import { isGuideOld, refreshTodaysGuideWhenDue } from '../../content/guide/epgBundles'
import { onAirIndex } from '../../content/guide/onAir'
import { notifyCrashReporting } from '../../diagnostics/service/crashReporting'
import { invalidateCopy } from '../../downloads/service/invalidCopies'
import { appState } from '../../host/appState'
import { meaningOfStatus } from '../../host/responseMeaning'
import { NO_LEVEL, requiredLevelToOpen } from '../../profiles/service/parentalLock'
import { whenPositionsLoaded } from '../../profiles/service/selection/otherDevices'
import { refreshIpAddress } from '../service/addresses/streamToken'
import { isAutoHideSuspended } from '../service/controlsAutoHide'
import { getMetadata } from '../service/engine/metadata'
import { reportPlayerError } from '../service/engine/playbackReports'
import type { PlayerError } from '../service/engine/playerProps'
import { isOnDevice } from '../service/engine/streamSource'
import { markStartStep } from '../service/markStartStep'
import { consumeParentalApproval } from '../service/parentalApproval'
import { hasRecovered, retryDelay } from '../service/playbackRetry'
import { playerCallbacks } from '../service/playerCallbacks'
import { closedGateOf, isSeekable, requiredParentalLevel } from '../service/titles/gates'
import { resumePosition, storedProgressOf } from '../service/titles/titleProgress'
import { fetchStreamStatus, streamWithoutAds, withAds } from '../service/titles/titleStream'
import {
  currentTitle,
  isBroadcastType,
  programSpanOf,
  snapshotNavState,
  type VideoTitle,
  withRefreshedItem,
} from '../service/titles/videoTitle'
import { positionOf, savePositionIfChanged, saveProgress, updateRecommendations } from './progress'
import { isBlockedByGate, type Session } from './session'
import { measureStart } from './startTimings'

const NO_STREAM: PlayerError = { type: 'ERROR - 0', error: 'NO_STREAM' }

/** How often the guide is checked while it has no programme for the channel. */
const MISSING_PROGRAM_CHECK_MS = 60_000

/** How often the position is checked while the viewer is still watching a programme that has ended on air. */
const BEHIND_CHECK_MS = 2000

/**
 * A channel that can be paused gets a new stream after this time. Its playlist begins with the programme during which
 * it was started, and is parsed every few seconds: after a day, a television would hardly respond to keys.
 */
const MAX_STREAM_SECONDS = 4 * 3600
/**
 * The new stream starts after a random delay of up to this, because the programme ends for all viewers at the same
 * time.
 */
const STREAM_REFRESH_JITTER_MS = 10 * 60_000
/** A viewer who is less than this behind the clock counts as live, because every stream has some delay. */
const MAX_LIVE_DELAY_SECONDS = 30

/** The URL of a film is signed for this long. */
const SIGNATURE_LIFETIME_MS = 12 * 3600_000

/**
 * Plays the title that the navigation state names. `previous`: the last playback of the same title, if this is a
 * restart.
 */
export async function startPlayer(session: Session, previous?: Session['playback']): Promise<void> {
  if (playerStore.getState().debugMode) measure(session)
  stopPlayer(session)
  if (previous?.startsFromBeginning && !previous.playingSince) session.startType = 'start'
  const hasPlayed = previous?.continuesViewing || previous?.playingSince !== undefined
  const { savedPosition, failures, vast, hasShownAd } = previous ?? {}
  const playback: Session['playback'] = { savedPosition, failures, vast, hasShownAd, continuesViewing: hasPlayed }
  session.playback = playback
  if (!previous) session.admittedTitleKey = undefined
  let title: VideoTitle | undefined
  try {
    if (playerCallbacks.hasFetchTask()) {
      const route = Navigation.getCurrentRoute()
      await playerCallbacks.executeFetchTask()
      // A task that found nothing to play has opened another page. The navigation state then still names an earlier
      // title.
      if (Navigation.getCurrentRoute() !== route) return
    }
    if (session.playback !== playback) return
    title = titleToStart(session)
    if (!title) return showError(session, NO_STREAM)
    if (!checkGates(session, title)) return
    playback.earliestSeekTime = programSpanOf(title.program)?.start

    markStartStep('player_load_start')
    const stream = await streamWithoutAds(title)
    playback.signedIpAddress = deviceStore.getState().ipAddress
    if (startsAtSavedPosition(session, title)) await whenPositionsLoaded()
    if (session.playback !== playback) return
    if (!stream) return onNoStream(session, title)
    for (const mark of ['player_token_acquisition', 'player_drm_acquisition']) markStartStep(mark)
    // The stream is counted, and gets its ad, only once: not again after the title has played or its ad was shown, nor
    // when a live channel is retried.
    const wasCounted = hasPlayed || hasShownAd || (failures && isLiveType(title.type))
    const streamToPlay = wasCounted ? stream : withAds(stream, title)
    playback.vast = streamToPlay.vast ?? playback.vast
    session.store.setState({
      stream: { ...streamToPlay, continuesViewing: hasPlayed, progress: startPosition(session, title) },
    })
    markStartStep('player_loading_start_state')
  } catch (error) {
    notifyCrashReporting(error, { during: 'player start' })
    if (session.playback === playback) onNoStream(session, title)
  }
}

/** For developers: each start gets its own chart of timings. */
function measure(session: Session): void {
  session.endMeasuring?.()
  session.store.setState({ startTimings: undefined, measuredSince: awakeTimeMs() })
  session.endMeasuring = measureStart(startTimings => session.store.setState({ startTimings }))
}

/** Starts this player's title again, even if another page has changed the navigation state since. */
export function restartPlayer(session: Session): void {
  if (!session.restoreNavState) return
  session.restoreNavState()
  // A page that covers the player clears `playback`. The empty record then still marks this as a restart.
  void startPlayer(session, session.playback ?? {})
}

/** Saves the progress of the current title, and resets the player. */
export function stopPlayer(session: Session): void {
  saveProgress(session)
  updateRecommendations(session)
  session.playback = undefined
  for (const name of ['resume', 'retry', 'program'] as const) session.timer(name)
  const empty = { stream: undefined, gate: undefined, error: undefined, skipSegment: undefined }
  const closed = { panel: undefined, panelOpener: undefined }
  const notPlaying = { isPlayerReady: false, loading: false, isPaused: false }
  session.store.setState({ ...empty, ...closed, ...notPlaying, prepareNextEpisode: false })
  playerStore.setState({ duration: 0, pausedIntentionally: false })
}

/** Whether the title fails again without having played for long enough since its last failure. */
export const isRepeatedFailure = ({ playback }: Session): boolean =>
  Boolean(playback?.failures) && !hasRecovered(playback?.playingSince)

/** Shows an error, and the controls, so that the viewer can retry or leave. */
export function showError(session: Session, error: PlayerError): void {
  saveProgress(session)
  if (session.playback && !isRepeatedFailure(session)) session.playback.failures = undefined
  session.store.setState({ error, loading: false, prepareNextEpisode: false })
  // The controls stay hidden while the viewer is zapping to another channel.
  if (session.store.getState().zapperIndex) return
  session.store.setState({ zapperIndex: undefined })
  session.controls.showControls()
}

/**
 * Handles failures that the engine doesn't report itself: a title without a stream, and a live stream that has ended.
 */
export function onNoStream(session: Session, title: VideoTitle | undefined): void {
  showError(session, NO_STREAM)
  if (!title) return
  const content = getMetadata({ contentType: title.type })?.content
  if (content) reportPlayerError(content, { errorCode: '0', errorMessage: NO_STREAM.error })
  restartWhenAvailable(session)
}

/**
 * Handles a stream that the engine can't play. Depending on the cause, the title restarts immediately or once its
 * server has the stream again.
 */
export async function onStreamError(session: Session, error: PlayerError): Promise<void> {
  const { playback, store } = session
  const { title, stream } = store.getState()
  if (title && mayLackProgramStart(session, title, error)) return playLiveOnly(session, title)
  showError(session, error)
  if (stream && isOnDevice(stream)) {
    const isInvalid = await invalidateCopy(stream.url, error.error).catch(() => false)
    if (isInvalid && session.playback === playback && deviceStore.getState().isConnectedToNetwork)
      restartPlayer(session)
    return
  }
  restartWhenAvailable(session, error.status)
  // The URL may have expired during a long pause.
  const isOutdated =
    !isLiveType(session.type) && elapsedTimeMs() - (playback?.playingSince ?? Infinity) > SIGNATURE_LIFETIME_MS
  if ((isOutdated || (await refreshIpAddress(playback?.signedIpAddress))) && playback && session.playback === playback)
    restartPlayer(session)
}

/**
 * Whether the stream may have failed because it begins with its programme, which not every server supports. A timeout
 * has other causes.
 */
const mayLackProgramStart = (
  { playback }: Session,
  { type, item, program }: VideoTitle,
  { error, status }: PlayerError,
): boolean =>
  Boolean(type === 'Channels' && program && item.interactivetv?.pausetv_enabled) &&
  !playback?.playingSince &&
  !playback?.isLiveOnly &&
  error !== 'TIMEOUT' &&
  // The server may be down for a moment, so the same stream is retried once first.
  (!isOutage(status) || Boolean(playback?.failures))

/**
 * Replaces the stream that begins with the programme by the plain live stream. If the device's clock is fast, that
 * programme hasn't begun yet.
 */
async function playLiveOnly(session: Session, title: VideoTitle): Promise<void> {
  const { playback, store } = session
  if (!playback) return
  playback.isLiveOnly = true
  playback.failures ??= 1
  const live = { ...title, isLiveOnly: true }
  playerStore.setState({ seekingEnabled: false })
  store.setState({ title: live, stream: undefined })
  const stream = await streamWithoutAds(live).catch(() => undefined)
  if (session.playback !== playback) return
  const { continuesViewing: hasPlayed, hasShownAd, vast } = playback
  const dueAd = hasPlayed || hasShownAd ? undefined : vast
  if (stream) store.setState({ stream: { ...stream, continuesViewing: hasPlayed, vast: dueAd } })
  else onNoStream(session, live)
}

/** The status that stands for a missing response. */
const NO_RESPONSE = 0

const isOutage = (status: number | undefined): boolean => status !== undefined && meaningOfStatus(status) === 'outage'

/**
 * Polls the server of a failed stream, and restarts the title once the stream is available: the device's own connection
 * status isn't reliable enough. A live stream can also fail because its encoder restarts. `failedStatus`: the status of
 * the response because of which the title doesn't play.
 */
function restartWhenAvailable(session: Session, failedStatus?: number): void {
  const { playback, store } = session
  const { title } = store.getState()
  if (!playback || !title || title.isTrailer) return
  // Stops the engine on a live channel, because it would request the playlist several times a second.
  if (isLiveType(title.type)) store.setState({ stream: undefined })
  const hasPlayed = playback.continuesViewing || playback.playingSince !== undefined
  const { failures = 0 } = playback
  playback.failures = failures + 1
  const fetchStatus = () => fetchStreamStatus({ ...withRefreshedItem(title), isLiveOnly: true }, playback.hasEnded)
  session.timer('retry', retryDelay(failedStatus === NO_RESPONSE ? 'noResponse' : 'responded', failures), async () => {
    if (isViewerBusy(session)) return restartWhenAvailable(session, NO_RESPONSE)
    let status = await fetchStatus()
    const isGone = meaningOfStatus(status) === 'gone' && !isBroadcastType(title.type)
    if (isGone) {
      await refreshStreamAddresses(title.type, title.item, title.unit).catch(() => {})
      status = await fetchStatus()
    }
    const meaning = meaningOfStatus(status)
    const isAvailable =
      meaning === 'ok' || (meaning === 'refused' && (await refreshIpAddress(playback.signedIpAddress)))
    if (session.playback !== playback) return
    // A film that has never played although its server has the stream can't be played at all.
    const canRecover = hasPlayed || isLiveType(title.type) || isOutage(failedStatus) || isOutage(status)
    const hasMoved = isGone && meaning === 'ok'
    if (!canRecover && !hasMoved) return
    if (isAvailable && !isViewerBusy(session)) restartPlayer(session)
    // If only the viewer is busy, the title still waits for its first start.
    else restartWhenAvailable(session, isAvailable ? NO_RESPONSE : status)
  })
}

/**
 * Whether a restart would disturb the viewer: the application is in the background, a panel or dialog is open, a
 * channel is being chosen, or playback is paused.
 */
function isViewerBusy({ store }: Session): boolean {
  const { panel, zapperIndex, osdNumber, showsSleepPrompt } = store.getState()
  const isChoosing = panel !== undefined || zapperIndex !== undefined || osdNumber !== undefined
  const isAway = appState() === 'background'
  return (
    isAway ||
    isChoosing ||
    showsSleepPrompt === true ||
    isAutoHideSuspended() ||
    playerStore.getState().pausedIntentionally
  )
}

export function approveAndStart(session: Session): void {
  const { title } = session.store.getState()
  if (title) session.unlockedLevel = Math.max(session.unlockedLevel, requiredParentalLevel(title))
  session.controls.hideControls()
  restartPlayer(session)
}

/**
 * The title that the navigation state names. `time`: when the current frame of a channel was broadcast, if the viewer
 * is behind the live edge.
 */
function titleToStart(session: Session, time?: number): VideoTitle | undefined {
  const { channelNav, setNavigationState } = contentStore.getState()
  const { item, programList } = channelNav
  if (item && session.type === 'Channels') {
    // A viewer behind the live edge may still be watching one of yesterday's programmes, which today's guide lacks.
    const programIndex = time === undefined ? -1 : onAirIndex(programList, time)
    const program = programList[programIndex]
    const knownProgram = program && { program, programIndex, programListIndex: programIndex }
    setNavigationState('Channels', knownProgram ?? findCurrentChannelProgram(item, time))
  }
  if (item && (session.type === 'Channels' || session.type === 'CatchupTV')) {
    session.history.recordSourceChange({ id: item._id, data: channelNav })
  }
  const title = currentTitle(session.type, session.startType === 'trailer')
  if (title) session.restoreNavState = snapshotNavState(session.type)
  return title && { ...title, isLiveOnly: session.playback?.isLiveOnly }
}

/**
 * A title that has passed its gates needs no second payment when it restarts. A broadcast without a programme has no
 * end, so its gates are checked each time.
 */
function gateFor(session: Session, title: VideoTitle) {
  const { type, item, unit, program, isTrailer } = title
  const hasEnd = !isTrailer && (program !== undefined || !isLiveType(type))
  const key = hasEnd ? [item._id, unit._id, program?.s].join() : undefined
  const gate = closedGateOf(title, session.unlockedLevel, hasEnd && key === session.admittedTitleKey)
  if (!gate) session.admittedTitleKey = key
  return gate
}

/** Checks the title's gates, and returns whether it may play. */
function checkGates(session: Session, title: VideoTitle): boolean {
  const level = consumeParentalApproval(title.item._id) ? requiredLevelToOpen(title.item) : NO_LEVEL
  session.unlockedLevel = Math.max(session.unlockedLevel, level)
  const gate = gateFor(session, title)
  playerStore.setState({ seekingEnabled: !gate && isSeekable(title) })
  session.store.setState({ title, gate })
  if (title.type === 'Channels') scheduleNextProgram(session, title)
  if (!gate) return true
  session.store.setState({ zapperIndex: undefined })
  if (isBlockedByGate(gate, title.type)) session.controls.showControls()
  if (gate === 'lock') session.store.setState({ panel: 'parental' })
  if (gate === 'payment' && isPWA()) session.store.setState({ panel: 'payPerView' })
  return false
}

const startsAtSavedPosition = ({ startType }: Session, { type, isTrailer }: VideoTitle): boolean =>
  !isLiveType(type) && !isTrailer && startType !== 'start'

function startPosition(session: Session, title: VideoTitle): number | undefined {
  if (isLiveType(title.type)) return undefined
  // `resumePosition` is 0 for a title that failed near its end. The retry then uses the position at the failure.
  const position = startsAtSavedPosition(session, title)
    ? resumePosition(storedProgressOf(title)) || session.playback?.savedPosition
    : 0
  // "start" only applies to the first title, so it is cleared for the next episode.
  if (session.startType === 'start') {
    session.startType = ''
    if (session.playback) session.playback.startsFromBeginning = true
  }
  return position ?? 0
}

/**
 * Updates the title when the channel's next programme begins. The stream continues, unless the gate changes or the
 * playlist has grown too long.
 */
function scheduleNextProgram(session: Session, { program }: VideoTitle): void {
  const { playback } = session
  const span = programSpanOf(program)
  // The loaded guide ends at midnight. Without a new one, no programme would be locked.
  if (!program && isGuideOld()) void refreshTodaysGuideWhenDue().then(() => isGuideOld() || showNextProgram())
  session.timer(
    'program',
    span ? Math.max(0, span.end * 1000 - serviceTimeMs()) + 50 : MISSING_PROGRAM_CHECK_MS,
    onProgramEnd,
  )

  async function onProgramEnd(): Promise<void> {
    const shown = span && mayBeBehind(session) ? span.start + positionOf(session) : undefined
    // The last second counts as watched, because the viewer can't seek closer to the end.
    if (span && shown && span.end - shown > 1) return session.timer('program', BEHIND_CHECK_MS, onProgramEnd)
    await refreshTodaysGuideWhenDue()
    showNextProgram(span && shown && Math.max(shown, span.end))
  }

  function showNextProgram(time?: number): void {
    if (session.playback !== playback) return
    savePositionIfChanged(session)
    const title = titleToStart(session, time)
    if (!title) return
    // The guide lacks the programme that the viewer is watching, and whether it is locked, so the channel restarts
    // live.
    const [first] = contentStore.getState().channelNav.programList
    if (time !== undefined && time < Number(first?.s)) return void startPlayer(session, playback)
    const gate = gateFor(session, title)
    const streamSeconds =
      span && playback?.earliestSeekTime !== undefined && isSeekable(title) ? span.end - playback.earliestSeekTime : 0
    if (gate !== session.store.getState().gate) return void startPlayer(session)
    if (streamSeconds > MAX_STREAM_SECONDS)
      session.timer('streamRefresh', jitter(STREAM_REFRESH_JITTER_MS), refreshStream)
    playerStore.setState({ seekingEnabled: !gate && isSeekable(title) })
    session.store.setState({ title })
    scheduleNextProgram(session, title)
  }

  /**
   * Replaces the stream whose playlist has grown too long. A viewer who is busy, has paused or is behind the live edge
   * keeps it for another programme.
   */
  function refreshStream(): void {
    const { start = 0 } = programSpanOf(session.store.getState().title?.program) ?? {}
    const isLive = !mayBeBehind(session) || serviceTimeSeconds() - start - positionOf(session) < MAX_LIVE_DELAY_SECONDS
    if (session.playback === playback && isLive && !isViewerBusy(session)) void startPlayer(session, playback)
  }
}

/** Called every minute, and when the device wakes up. */
export function onMinuteTick(session: Session): void {
  // The viewer may open the guide while a title plays past midnight.
  void refreshTodaysGuideWhenDue()
  // Timers stop while a device sleeps, so the programme may have ended unnoticed.
  const { title } = session.store.getState()
  const { end = Infinity } = programSpanOf(title?.program) ?? {}
  if (session.playback && title?.type === 'Channels' && end <= serviceTimeSeconds()) scheduleNextProgram(session, title)
}

/**
 * Whether the viewer may be behind the live edge. Only a stream with dates (`liveEdgeSec`) tells which programme is
 * playing then.
 */
const mayBeBehind = ({ playback }: Session): boolean =>
  playback?.hasLeftLiveEdge === true &&
  playerStore.getState().seekingEnabled &&
  playerStore.getState().liveEdgeSec !== null
