// Starts and restarts titles, and updates a channel when its next programme begins.

import { awakeTimeMs, elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { jitter } from '../../../base/app/clocks/jitter'
import { serviceTimeMs, serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isPWA } from '../../../base/app/device/platform'
import { isLiveType } from '../../../base/app/items/contentTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { appState } from '../../../base/host/appState'
import { meaningOfStatus } from '../../../base/host/responseMeaning'
import { refreshStreamAddresses } from '../../../services/content/catalogue/catalogueItems'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { isGuideOld, refreshTodaysGuideWhenDue } from '../../../services/content/guide/epgBundles'
import { onAirIndex } from '../../../services/content/guide/onAir'
import { notifyCrashReporting } from '../../../services/diagnostics/crashReporting'
import { invalidateCopy } from '../../../services/downloads/invalidCopies'
import { refreshIpAddress } from '../../../services/player/addresses/streamToken'
import { getMetadata } from '../../../services/player/engine/metadata'
import { reportPlayerError } from '../../../services/player/engine/playbackReports'
import type { PlayerError } from '../../../services/player/engine/playerProps'
import { isOnDevice } from '../../../services/player/engine/streamSource'
import { markStartStep } from '../../../services/player/markStartStep'
import { consumeParentalApproval } from '../../../services/player/parentalApproval'
import { hasRecovered, retryDelay, UNPLAYED_TIMEOUT_MS } from '../../../services/player/playbackRetry'
import { playerCallbacks } from '../../../services/player/playerCallbacks'
import { closedGateOf, isSeekable, requiredParentalLevel } from '../../../services/player/titles/gates'
import { resumePosition, storedProgressOf } from '../../../services/player/titles/titleProgress'
import {
  fetchStreamStatus,
  streamWithoutAds,
  warnIfAddressIsMissing,
  withAds,
} from '../../../services/player/titles/titleStream'
import {
  currentTitle,
  isBroadcastType,
  programSpanOf,
  snapshotNavState,
  type VideoTitle,
  withRefreshedItem,
} from '../../../services/player/titles/videoTitle'
import { NO_LEVEL, requiredLevelToOpen } from '../../../services/profiles/parentalLock'
import { whenPositionsLoaded } from '../../../services/profiles/selection/otherDevices'
import { broadcastTimeOf, savePositionIfChanged, saveProgress, updateRecommendations } from './progress'
import { keepsControlsVisible, type Session } from './session'
import { measureStart } from './startTimings'

const NO_STREAM: PlayerError = { type: 'ERROR - 0', error: 'NO_STREAM', status: 404 }

/** How often the guide is checked while it lacks the channel's current programme. */
const MISSING_PROGRAM_CHECK_MS = 60_000

/** How often the position is checked while the viewer is still watching a programme that has ended on air. */
const BEHIND_CHECK_MS = 2000

/**
 * A stream that is longer than this may be replaced after a programme, because its growing playlist might slow down a
 * television.
 */
const MAX_STREAM_SECONDS = 4 * 3600
/** The longest random delay of a new stream: a programme ends for many viewers at once. */
const STREAM_REFRESH_JITTER_MS = 10 * 60_000
/** A viewer who is less than this behind the clock counts as live. */
const MAX_LIVE_DELAY_SECONDS = 30

/** A stream that fails after this time may have an expired URL. */
const SIGNATURE_LIFETIME_MS = 12 * 3600_000

/** Opens the title that the navigation state names. */
export function startPlayer(session: Session, startsFromBeginning = false): Promise<void> {
  stopPlayer(session)
  session.viewing.endReport?.()
  session.viewing = { startsFromBeginning, failures: 0 }
  session.store.setState({ title: undefined })
  return loadTitle(session)
}

/** Loads the current title again, even if another page has changed the navigation state. */
export function restartPlayer(session: Session): void {
  if (!session.viewing.restoreNavState) return
  session.viewing.restoreNavState()
  void loadTitle(session)
}

async function loadTitle(session: Session, isLiveOnly = false): Promise<void> {
  if (playerStore.getState().debugMode) measure(session)
  unloadTitle(session)
  const { viewing } = session
  const playback: Session['playback'] = { isLiveOnly, hasLeftLiveEdge: viewing.broadcastTime !== undefined }
  session.playback = playback
  try {
    if (playerCallbacks.hasFetchTask()) {
      const route = Navigation.getCurrentRoute()
      await playerCallbacks.executeFetchTask()
      // Nothing starts if the task has opened another page, as it may do when it finds nothing to play.
      if (Navigation.getCurrentRoute() !== route) return
    }
    if (session.playback !== playback) return
    const title = titleToLoad(session)
    if (!title) return showError(session, NO_STREAM)
    if (!checkGates(session, title)) return
    playback.earliestSeekTime = programSpanOf(title.program)?.start

    markStartStep('player_load_start')
    const stream = await streamWithoutAds(title)
    playback.signedIpAddress = deviceStore.getState().ipAddress
    if (startsAtSavedPosition(session, title)) await whenPositionsLoaded()
    if (session.playback !== playback) return
    if (!stream) {
      warnIfAddressIsMissing(title)
      return onNoStream(session)
    }
    for (const step of ['player_token_acquisition', 'player_drm_acquisition'] as const) markStartStep(step)
    const { vast } = viewing
    const streamToPlay = vast === undefined ? withAds(stream, title) : { ...stream, vast: vast ?? undefined }
    viewing.vast = streamToPlay.vast ?? vast
    session.store.setState({ stream: { ...streamToPlay, progress: startPosition(session, title) } })
    markStartStep('player_loading_start_state')
  } catch (error) {
    notifyCrashReporting(error, { during: 'player start' })
    if (session.playback === playback) onNoStream(session)
  }
}

/** Measures the steps of a start, for developers. */
function measure(session: Session): void {
  session.endMeasuring?.()
  session.store.setState({ startTimings: undefined, measuredSince: awakeTimeMs() })
  session.endMeasuring = measureStart(startTimings => session.store.setState({ startTimings }))
}

/** Saves the progress of the current title, and resets the player. */
export function stopPlayer(session: Session): void {
  rememberBroadcastTime(session)
  unloadTitle(session)
  session.store.setState({ panel: undefined, panelOpener: undefined })
}

/**
 * Saves the progress of the current title, and resets its state. If a gate has stopped the title, the open panel is
 * closed, too: it may be the gate's dialog.
 */
function unloadTitle(session: Session): void {
  saveProgress(session)
  updateRecommendations(session)
  session.playback = undefined
  for (const name of ['resume', 'retry', 'program'] as const) session.timer(name)
  const empty = { stream: undefined, gate: undefined, error: undefined, skipSegment: undefined }
  const notPlaying = { isPlayerReady: false, loading: false, isPaused: false, prepareNextEpisode: false }
  session.store.setState(({ gate, panel }) => ({ ...empty, ...notPlaying, panel: gate ? undefined : panel }))
  playerStore.setState({ duration: 0, pausedIntentionally: false })
}

/** Lets a channel continue behind the live edge. After an error, the position was already stored. */
function rememberBroadcastTime(session: Session): void {
  if (!session.store.getState().error) session.viewing.broadcastTime = broadcastTimeOf(session)
}

export function showError(session: Session, error: PlayerError): void {
  rememberBroadcastTime(session)
  saveProgress(session)
  session.store.setState({ error, loading: false, prepareNextEpisode: false })
  // While the viewer is zapping to another channel, an error doesn't show the controls.
  if (session.store.getState().zapperIndex) return
  session.store.setState({ zapperIndex: undefined })
  session.controls.showControls()
}

function reportFailure({ playback, viewing, store }: Session, { type, error }: PlayerError): void {
  if (hasRecovered(playback?.playingSince)) viewing.failures = 0
  const { title } = store.getState()
  const content = title && getMetadata({ contentType: title.type })?.content
  if (content && viewing.failures === 0)
    reportPlayerError(content, { errorCode: type.toLowerCase(), errorMessage: error }, '')
}

/** `hasEnded`: the stream was live and has ended. */
export function onNoStream(session: Session, hasEnded = false): void {
  reportFailure(session, NO_STREAM)
  showError(session, NO_STREAM)
  void restartWhenAvailable(session, NO_STREAM.status, hasEnded)
}

export async function onStreamError(session: Session, error: PlayerError): Promise<void> {
  const { playback, store } = session
  const { title, stream } = store.getState()
  reportFailure(session, error)
  if (title && mayLackProgramStart(session, title, error)) {
    session.viewing.failures ||= 1
    return loadTitle(session, true)
  }
  showError(session, error)
  if (stream && isOnDevice(stream)) {
    const isInvalid = await invalidateCopy(stream.url, error.error).catch(() => false)
    if (isInvalid && session.playback === playback && deviceStore.getState().isConnectedToNetwork)
      restartPlayer(session)
    return
  }
  void restartWhenAvailable(session, error.status)
  // Whether the stream's URL may have expired.
  const isOutdated =
    !isLiveType(session.type) && elapsedTimeMs() - (playback?.playingSince ?? Infinity) > SIGNATURE_LIFETIME_MS
  if ((isOutdated || (await refreshIpAddress(playback?.signedIpAddress))) && playback && session.playback === playback)
    restartPlayer(session)
}

/** Whether the stream may have failed because its server can't begin with the programme. */
const mayLackProgramStart = (
  { playback, viewing }: Session,
  { type, item, program }: VideoTitle,
  { error, status }: PlayerError,
): boolean =>
  Boolean(type === 'Channels' && program && item.interactivetv?.pausetv_enabled) &&
  !playback?.playingSince &&
  !playback?.isLiveOnly &&
  // Behind the live edge, the viewer has already watched the stream that begins with the programme.
  viewing.broadcastTime === undefined &&
  error !== 'TIMEOUT' &&
  // An outage only counts after an earlier failure: the server may be down for a moment.
  (!isOutage(status) || viewing.failures > 0)

/** The status that stands for a missing response. */
const NO_RESPONSE = 0

const isOutage = (status: number | undefined): boolean => status !== undefined && meaningOfStatus(status) === 'outage'

/** Whether a title that has never played has failed for so long that only a press of Play starts it. */
export const isGivenUp = ({ viewing }: Session): boolean => elapsedTimeMs() > (viewing.retriedUntil ?? Infinity)

const MAX_FAILURES_BEHIND_LIVE = 3
/** What an outage counts among these failures, because the older part may still be there when it ends. */
const OUTAGE_WEIGHT = 0.2

/** Polls the server of a failed stream. `failedStatus`: the `status` of the `PlayerError`. */
async function restartWhenAvailable(session: Session, failedStatus?: number, hasEnded = false): Promise<void> {
  const { playback, viewing, store } = session
  const { title } = store.getState()
  if (!playback || !title || title.isTrailer) return
  const { type, item, unit } = title
  // Removes a live stream, because the engine might keep requesting its playlist.
  if (isLiveType(type)) store.setState({ stream: undefined })
  const fetchStatus = () => fetchStreamStatus({ ...withRefreshedItem(title), isLiveOnly: true }, hasEnded)
  if (!viewing.hasPlayed && !isLiveType(type)) {
    const timeout = UNPLAYED_TIMEOUT_MS[meaningOfStatus(failedStatus ?? (await fetchStatus()))]
    if (!timeout || session.playback !== playback) return
    viewing.retriedUntil ??= elapsedTimeMs() + timeout
  }
  const hasFailedSoon = !hasRecovered(playback.playingSince)
  let hasResponded = failedStatus !== NO_RESPONSE
  while (true) {
    const delay = retryDelay(hasResponded ? 'responded' : 'noResponse', viewing.failures)
    viewing.failures += 1
    await new Promise<void>(resolve => session.timer('retry', delay, resolve))
    if (isGivenUp(session)) return
    hasResponded = false
    if (mustWait(session)) continue
    let status = await fetchStatus()
    // The playlist may still be there although its segments are gone.
    if ([status, failedStatus ?? status].some(one => meaningOfStatus(one) === 'gone') && !isBroadcastType(type)) {
      await refreshStreamAddresses(type, item, unit).catch(() => {})
      status = await fetchStatus()
    }
    const meaning = meaningOfStatus(status)
    const isAvailable =
      meaning === 'ok' || (meaning === 'refused' && (await refreshIpAddress(playback.signedIpAddress)))
    if (session.playback !== playback) return
    if (isAvailable && !mustWait(session)) {
      const weight = isOutage(failedStatus) ? OUTAGE_WEIGHT : 1
      viewing.failuresBehindLive = hasFailedSoon ? (viewing.failuresBehindLive ?? 0) + weight : 0
      // Continues live: the server may have lost the older part.
      if (viewing.failuresBehindLive >= MAX_FAILURES_BEHIND_LIVE) viewing.broadcastTime = undefined
      return restartPlayer(session)
    }
    hasResponded = !isAvailable && status !== NO_RESPONSE
  }
}

/** Whether playback must not start automatically: nobody may be watching, or it was paused. */
export const mustWait = ({ store }: Session): boolean =>
  appState() === 'background' ||
  store.getState().showsSleepPrompt === true ||
  playerStore.getState().pausedIntentionally

export function approveAndStart(session: Session): void {
  const { title } = session.store.getState()
  if (title) session.unlockedLevel = Math.max(session.unlockedLevel, requiredParentalLevel(title))
  session.controls.hideControls()
  restartPlayer(session)
}

/** A channel that was interrupted behind the live edge continues there, if the guide still has that programme. */
function titleToLoad(session: Session): VideoTitle | undefined {
  const { viewing } = session
  const watched = viewing.broadcastTime === undefined ? undefined : titleToStart(session, viewing.broadcastTime)
  if (watched?.program) return watched
  viewing.broadcastTime = undefined
  return titleToStart(session)
}

/** `time`: the broadcast time that a viewer behind the live edge has reached. */
function titleToStart(session: Session, time?: number): VideoTitle | undefined {
  const { channelNav, setNavigationState } = contentStore.getState()
  const { item, programList } = channelNav
  if (item && session.type === 'Channels') {
    // Searches the previous list of programmes first: a viewer behind the live edge may still be watching one of
    // yesterday's, which today's guide lacks.
    const programIndex = time === undefined ? -1 : onAirIndex(programList, time)
    const program = programList[programIndex]
    const knownProgram = program && { program, programIndex }
    setNavigationState('Channels', knownProgram ?? findCurrentChannelProgram(item, time))
  }
  if (item && (session.type === 'Channels' || session.type === 'CatchupTV')) {
    session.history.recordSourceChange({ id: item._id, data: channelNav })
  }
  const title = currentTitle(session.type, session.isTrailer)
  if (title) session.viewing.restoreNavState = snapshotNavState(session.type)
  return title && { ...title, isLiveOnly: session.playback?.isLiveOnly }
}

/** Within a viewing, a programme or a title that isn't live needs no second payment. */
function gateFor({ viewing, unlockedLevel }: Session, title: VideoTitle) {
  const admitted = title.program?.s ?? !isLiveType(title.type)
  const gate = closedGateOf(title, unlockedLevel, Boolean(admitted) && admitted === viewing.admitted)
  if (!gate) viewing.admitted = admitted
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
  if (keepsControlsVisible(gate, title.type)) session.controls.showControls()
  if (gate === 'lock') session.store.setState({ panel: 'parental' })
  if (gate === 'payment' && isPWA()) session.store.setState({ panel: 'payPerView' })
  return false
}

const startsAtSavedPosition = ({ viewing }: Session, { type, isTrailer }: VideoTitle): boolean =>
  !isLiveType(type) && !isTrailer && (viewing.hasPlayed || !viewing.startsFromBeginning)

function startPosition(session: Session, title: VideoTitle): number | undefined {
  const { broadcastTime } = session.viewing
  if (isLiveType(title.type)) return broadcastTime && broadcastTime - Number(title.program?.s)
  if (!startsAtSavedPosition(session, title)) return 0
  // Falls back to the position that this viewing has saved: `resumePosition` is 0 near the end of a title, which may
  // have failed there.
  return resumePosition(storedProgressOf(title)) || session.viewing.savedPosition || 0
}

/** Updates the title when the channel's next programme begins. */
function scheduleNextProgram(session: Session, { program }: VideoTitle): void {
  const { playback } = session
  const span = programSpanOf(program)
  // Refreshes an outdated guide, which may lack the current programme.
  if (!program && isGuideOld()) void refreshTodaysGuideWhenDue().then(() => isGuideOld() || showNextProgram())
  session.timer(
    'program',
    span ? Math.max(0, span.end * 1000 - serviceTimeMs()) + 50 : MISSING_PROGRAM_CHECK_MS,
    onProgramEnd,
  )

  async function onProgramEnd(): Promise<void> {
    const shown = broadcastTimeOf(session)
    // The last second of the programme counts as watched, because seeking stops shortly before the end.
    if (span && shown && span.end - shown > 1) return session.timer('program', BEHIND_CHECK_MS, onProgramEnd)
    await refreshTodaysGuideWhenDue()
    showNextProgram(span && shown && Math.max(shown, span.end))
  }

  function showNextProgram(time?: number): void {
    if (session.playback !== playback) return
    savePositionIfChanged(session)
    const title = titleToStart(session, time)
    if (!title) return
    // Loads the channel again, because the guide can't tell whether a programme from before its first one is locked.
    const [first] = contentStore.getState().channelNav.programList
    if (time !== undefined && time < Number(first?.s)) return void loadTitle(session)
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

  /** Replaces the stream whose playlist has grown too long. */
  function refreshStream(): void {
    const isLive = serviceTimeSeconds() - (broadcastTimeOf(session) ?? Infinity) < MAX_LIVE_DELAY_SECONDS
    if (session.playback === playback && isLive && !mustWait(session)) void loadTitle(session)
  }
}

export function onMinuteTick(session: Session): void {
  // Refreshes the guide when that is due, because the viewer may open it while a title plays past midnight.
  void refreshTodaysGuideWhenDue()
  // Timers stop while a device sleeps, so the programme may have ended unnoticed.
  const { title } = session.store.getState()
  const { end = Infinity } = programSpanOf(title?.program) ?? {}
  if (session.playback && title?.type === 'Channels' && end <= serviceTimeSeconds()) scheduleNextProgram(session, title)
}
