// The start of a title: its gates, its address, its place. A start that a newer one overtakes changes nothing.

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
import { levelToOpen, NO_LEVEL } from '../../profiles/service/parentalLock'
import { whenPositionsLoaded } from '../../profiles/service/selection/otherDevices'
import { refreshIpAddress } from '../service/addresses/streamToken'
import { isAutoHideSuspended } from '../service/controlsAutoHide'
import { getMetadata } from '../service/engine/metadata'
import { reportPlayerError } from '../service/engine/playbackReports'
import type { PlayerError } from '../service/engine/playerProps'
import { isOnDevice } from '../service/engine/streamSource'
import { consumeParentalApproval } from '../service/parentalApproval'
import { hasRecovered, retryDelay } from '../service/playbackRetry'
import { playerCallbacks } from '../service/playerCallbacks'
import { markStartStep } from '../service/startMarks'
import { gateOf, isSeekable, requiredParentalLevel } from '../service/titles/gates'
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

/** A channel without a programme is looked at again after this time. */
const GAP_CHECK_MS = 60_000

/** So is a viewer who is still in a programme that is over. */
const BEHIND_CHECK_MS = 2000

/**
 * The stream of a channel that can be paused begins with the programme that was on at its start, and its playlist is read
 * whole every few seconds: after a day, a television has little time left for its keys.
 */
const LONGEST_STREAM_SECONDS = 4 * 3600
/** It is the same programme that ends for all its viewers. */
const RENEWED_WITHIN_MS = 10 * 60_000
/** Every stream is some seconds behind the clock. */
const LIVE_SECONDS = 30

/** The address of a film is signed for this time. */
const SIGNED_MS = 12 * 3600_000

/** Plays what the navigation state names. `before`: the run that had played the same title. */
export async function startPlayer(session: Session, before?: Session['run']): Promise<void> {
  if (playerStore.getState().debugMode) measure(session)
  stopPlayer(session)
  if (before?.beginsAnew && !before.playingSince) session.startType = 'start'
  const isRenewed = before?.isRenewed || before?.playingSince !== undefined
  const { savedPosition, failures, vast } = before ?? {}
  const run: Session['run'] = { savedPosition, failures, vast, isRenewed }
  session.run = run
  if (!before) session.admitted = undefined
  let title: VideoTitle | undefined
  try {
    if (playerCallbacks.hasFetchTask()) {
      const route = Navigation.getCurrentRoute()
      await playerCallbacks.executeFetchTask()
      // One that found nothing to play leads to another page; the navigation state names an earlier title.
      if (Navigation.getCurrentRoute() !== route) return
    }
    if (session.run !== run) return
    title = titleToStart(session)
    if (!title) return showError(session, NO_STREAM)
    if (!admit(session, title)) return
    run.admittedFrom = programSpanOf(title.program)?.start

    markStartStep('player_load_start')
    const stream = await streamWithoutAds(title)
    run.signedFor = deviceStore.getState().ipAddress
    if (goesOn(session, title)) await whenPositionsLoaded()
    if (session.run !== run) return
    if (!stream) return onNoStream(session, title)
    for (const mark of ['player_token_acquisition', 'player_drm_acquisition']) markStartStep(mark)
    // What has shown a picture was counted, and had its ad, at its first start, as was a broadcast that is tried again.
    const wasCounted = isRenewed || (failures && isLiveType(title.type))
    const counted = wasCounted ? stream : withAds(stream, title)
    run.vast = counted.vast ?? run.vast
    session.store.setState({ stream: { ...counted, isRenewed, progress: startPosition(session, title) } })
    markStartStep('player_loading_start_state')
  } catch (error) {
    notifyCrashReporting(error, { during: 'player start' })
    if (session.run === run) onNoStream(session, title)
  }
}

/** For developers. Each start has a chart of its own. */
function measure(session: Session): void {
  session.endMeasuring?.()
  session.store.setState({ startTimings: undefined, measuredSince: performance.now() })
  session.endMeasuring = measureStart(startTimings => session.store.setState({ startTimings }))
}

/** Its own title once more, whatever another page has written into the navigation state since. */
export function restartPlayer(session: Session): void {
  if (!session.restoreNavState) return
  session.restoreNavState()
  // A page that was open over it has ended its run.
  void startPlayer(session, session.run ?? {})
}

/** Writes the progress of what was playing, and leaves the player empty. */
export function stopPlayer(session: Session): void {
  saveProgress(session)
  updateRecommendations(session)
  session.run = undefined
  for (const name of ['resume', 'retry', 'program'] as const) session.timer(name)
  const empty = { stream: undefined, gate: undefined, error: undefined, skipSegment: undefined }
  const closed = { panel: undefined, panelOpener: undefined }
  const still = { isPlayerReady: false, loading: false, isPaused: false }
  session.store.setState({ ...empty, ...closed, ...still, prepareNextEpisode: false })
  playerStore.setState({ duration: 0, pausedIntentionally: false })
}

/** Soon after it has failed the last time. */
export const isRepeatedFailure = ({ run }: Session): boolean =>
  Boolean(run?.failures) && !hasRecovered(run?.playingSince)

/** The controls come with it, so that there is always a way on. */
export function showError(session: Session, error: PlayerError): void {
  saveProgress(session)
  if (session.run && !isRepeatedFailure(session)) session.run.failures = undefined
  session.store.setState({ error, loading: false, prepareNextEpisode: false })
  // Who is zapping away from it is on the way already.
  if (session.store.getState().zapperIndex) return
  session.store.setState({ zapperIndex: undefined })
  session.controls.showControls()
}

/** What never gets to the engine, or is no failure to it. It reports all other errors. */
export function onNoStream(session: Session, title: VideoTitle | undefined): void {
  showError(session, NO_STREAM)
  if (!title) return
  const content = getMetadata({ contentType: title.type })?.content
  if (content) reportPlayerError(content, { errorCode: '0', errorMessage: NO_STREAM.error })
  awaitStream(session)
}

/** What the engine can't play. It may only be signed for another address, or for another time. */
export async function onStreamError(session: Session, error: PlayerError): Promise<void> {
  const { run, store } = session
  const { title, stream } = store.getState()
  if (title && mayLackItsStart(session, title, error)) return playLiveOnly(session, title)
  showError(session, error)
  if (stream && isOnDevice(stream)) {
    const isSpoiled = await invalidateCopy(stream.url, error.error).catch(() => false)
    if (isSpoiled && session.run === run && deviceStore.getState().isConnectedToNetwork) restartPlayer(session)
    return
  }
  awaitStream(session, SILENCE.includes(error.error) ? 'silent' : 'answered')
  // It may have been paused since yesterday.
  const isOutdated = !isLiveType(session.type) && Date.now() - (run?.playingSince ?? Infinity) > SIGNED_MS
  if ((isOutdated || (await refreshIpAddress(run?.signedFor))) && run && session.run === run) restartPlayer(session)
}

/** Whether a stream has failed that was to begin with its programme. A silent network is another reason. */
const mayLackItsStart = ({ run }: Session, { type, item, program }: VideoTitle, { error }: PlayerError): boolean =>
  Boolean(type === 'Channels' && program && item.interactivetv?.pausetv_enabled) &&
  !run?.playingSince &&
  !run?.isLiveOnly &&
  error !== 'TIMEOUT' &&
  // A line that has dropped: the same stream is tried once more.
  (error !== 'HTTP_ERROR' || Boolean(run?.failures))

/** By a clock that runs ahead, the programme on air is one that is yet to begin. The live stream needs no clock. */
async function playLiveOnly(session: Session, title: VideoTitle): Promise<void> {
  const { run, store } = session
  if (!run) return
  run.isLiveOnly = true
  run.failures ??= 1
  const live = { ...title, isLiveOnly: true }
  playerStore.setState({ seekingEnabled: false })
  store.setState({ title: live, stream: undefined })
  const stream = await streamWithoutAds(live).catch(() => undefined)
  if (session.run !== run) return
  const { isRenewed, vast } = run
  if (stream) store.setState({ stream: { ...stream, isRenewed, vast: isRenewed ? undefined : vast } })
  else onNoStream(session, live)
}

/** How the engine says that nobody has answered it. */
const SILENCE = ['HTTP_ERROR', 'TIMEOUT']

/**
 * A broadcast comes back by itself, as its encoder may only be starting anew, and so does what was playing, whatever has
 * ended it. Only an answer of its host says that it is there: a device may know nothing of its line. Not all viewers ask
 * at once.
 */
function awaitStream(session: Session, from: 'silent' | 'answered' = 'answered'): void {
  const { run, store } = session
  const { title } = store.getState()
  if (!run || !title || title.isTrailer) return
  // The engine would go on asking for it, several times a second.
  if (isLiveType(title.type)) store.setState({ stream: undefined })
  // What has never played, though its host answers, can't be played.
  const mayPlay = from === 'silent' || isLiveType(title.type) || run.isRenewed || run.playingSince !== undefined
  const { failures = 0 } = run
  run.failures = failures + 1
  session.timer('retry', retryDelay(from, failures), async () => {
    if (isOccupied(session)) return awaitStream(session, 'silent')
    const status = await fetchStreamStatus({ ...withRefreshedItem(title), isLiveOnly: true }, run.hasEnded)
    const isGone = status >= 400 && !isBroadcastType(title.type)
    if (isGone) await refreshStreamAddresses(title.type, title.item, title.unit).catch(() => {})
    const isThere = (status >= 200 && status < 300) || (status === 403 && (await refreshIpAddress(run.signedFor)))
    if (session.run !== run || (status > 0 && !mayPlay)) return
    if (isThere && !isOccupied(session)) restartPlayer(session)
    else awaitStream(session, status === 0 ? 'silent' : 'answered')
  })
}

/** The viewer is elsewhere, is choosing something, answers a dialog or wants it to stand still. */
function isOccupied({ store }: Session): boolean {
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
  if (title) session.openedLevel = Math.max(session.openedLevel, requiredParentalLevel(title))
  session.controls.hideControls()
  restartPlayer(session)
}

/** `time`: when the picture of a channel was broadcast. */
function titleToStart(session: Session, time?: number): VideoTitle | undefined {
  const { channelNav, setNavigationState } = contentStore.getState()
  const { item, programList } = channelNav
  if (item && session.type === 'Channels') {
    // Whoever is behind may still be in yesterday's programmes, which today's guide lacks.
    const programIndex = time === undefined ? -1 : onAirIndex(programList, time)
    const program = programList[programIndex]
    const held = program && { program, programIndex, programListIndex: programIndex }
    setNavigationState('Channels', held ?? findCurrentChannelProgram(item, time))
  }
  if (item && (session.type === 'Channels' || session.type === 'CatchupTV')) {
    session.history.recordSourceChange({ id: item._id, data: channelNav })
  }
  const title = currentTitle(session.type, session.startType === 'trailer')
  if (title) session.restoreNavState = snapshotNavState(session.type)
  return title && { ...title, isLiveOnly: session.run?.isLiveOnly }
}

/** What was admitted, and is tried once more, needs no second payment. A broadcast without a programme has no end. */
function gateFor(session: Session, title: VideoTitle) {
  const { type, item, unit, program, isTrailer } = title
  const hasEnd = !isTrailer && (program !== undefined || !isLiveType(type))
  const name = hasEnd ? [item._id, unit._id, program?.s].join() : undefined
  const gate = gateOf(title, session.openedLevel, hasEnd && name === session.admitted)
  if (!gate) session.admitted = name
  return gate
}

/** Whether it may play. */
function admit(session: Session, title: VideoTitle): boolean {
  const level = consumeParentalApproval(title.item._id) ? levelToOpen(title.item) : NO_LEVEL
  session.openedLevel = Math.max(session.openedLevel, level)
  const gate = gateFor(session, title)
  playerStore.setState({ seekingEnabled: !gate && isSeekable(title) })
  session.store.setState({ title, gate })
  if (title.type === 'Channels') awaitNextProgram(session, title)
  if (!gate) return true
  session.store.setState({ zapperIndex: undefined })
  if (isBlockedByGate(gate, title.type)) session.controls.showControls()
  if (gate === 'lock') session.store.setState({ panel: 'parental' })
  if (gate === 'payment' && isPWA()) session.store.setState({ panel: 'payPerView' })
  return false
}

const goesOn = ({ startType }: Session, { type, isTrailer }: VideoTitle): boolean =>
  !isLiveType(type) && !isTrailer && startType !== 'start'

function startPosition(session: Session, title: VideoTitle): number | undefined {
  if (isLiveType(title.type)) return undefined
  // What broke off near its end counts as seen, but isn't to begin anew.
  const place = goesOn(session, title) ? resumePosition(storedProgressOf(title)) || session.run?.savedPosition : 0
  // It was meant for this title, not for the next episode.
  if (session.startType === 'start') {
    session.startType = ''
    if (session.run) session.run.beginsAnew = true
  }
  return place ?? 0
}

/**
 * The stream goes on into the next programme. Only one that is locked, or no longer locked, needs a new start, and a stream
 * that has grown too long.
 */
function awaitNextProgram(session: Session, { program }: VideoTitle): void {
  const { run } = session
  const span = programSpanOf(program)
  // The guide that is held ends with its day. Without the next one, no programme would be locked.
  if (!program && isGuideOld()) void refreshTodaysGuideWhenDue().then(() => isGuideOld() || goOn())
  session.timer('program', span ? Math.max(0, span.end * 1000 - serviceTimeMs()) + 50 : GAP_CHECK_MS, endProgram)

  async function endProgram(): Promise<void> {
    const shown = span && mayBeBehind(session) ? span.start + positionOf(session) : undefined
    // The last second counts as seen: nobody can step further.
    if (span && shown && span.end - shown > 1) return session.timer('program', BEHIND_CHECK_MS, endProgram)
    await refreshTodaysGuideWhenDue()
    goOn(span && shown && Math.max(shown, span.end))
  }

  function goOn(time?: number): void {
    if (session.run !== run) return
    savePositionIfChanged(session)
    const title = titleToStart(session, time)
    if (!title) return
    // No guide tells any more what was on then, nor whether it was locked.
    const [first] = contentStore.getState().channelNav.programList
    if (time !== undefined && time < Number(first?.s)) return void startPlayer(session, run)
    const gate = gateFor(session, title)
    const length = span && run?.admittedFrom !== undefined && isSeekable(title) ? span.end - run.admittedFrom : 0
    if (gate !== session.store.getState().gate) return void startPlayer(session)
    if (length > LONGEST_STREAM_SECONDS) session.timer('renewal', jitter(RENEWED_WITHIN_MS), renewStream)
    playerStore.setState({ seekingEnabled: !gate && isSeekable(title) })
    session.store.setState({ title })
    awaitNextProgram(session, title)
  }

  /** Whoever is busy then, has paused or is behind keeps the stream for one more programme. */
  function renewStream(): void {
    const { start = 0 } = programSpanOf(session.store.getState().title?.program) ?? {}
    const isLive = !mayBeBehind(session) || serviceTimeSeconds() - start - positionOf(session) < LIVE_SECONDS
    if (session.run === run && isLive && !isOccupied(session)) void startPlayer(session, run)
  }
}

/** Each minute, and when a device wakes up. */
export function onMinuteTick(session: Session): void {
  // A film may run over midnight, while the viewer looks what else is on.
  void refreshTodaysGuideWhenDue()
  // While a device sleeps its timers stand still, and the programme may have ended.
  const { title } = session.store.getState()
  const { end = Infinity } = programSpanOf(title?.program) ?? {}
  if (session.run && title?.type === 'Channels' && end <= serviceTimeSeconds()) awaitNextProgram(session, title)
}

/** Only where the stream carries dates is it known which programme the picture belongs to. */
const mayBeBehind = ({ run }: Session): boolean =>
  run?.hasLeftLiveEdge === true && playerStore.getState().seekingEnabled && playerStore.getState().liveEdgeSec !== null
