// Play, pause and seek.
import { PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../base/app/constants'
import { Reporting } from '../diagnostics/reports/Reporting'
import { ActionType } from '../diagnostics/reports/reportTypes'
import { isThumbnailTrack } from '../player/engine/tracks'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { extendParentalUnlock, needsParentalCode } from './parentalUnlock'
import { claimAudioFocus, emitPosition, isBehindLive, load, unloadAudio, watchForStall } from './playback'
import { clearTimer, type PlayingUnit, playingUnit, setTimer } from './playingUnit'
import { positionFromOtherDevice } from './progress'

const SEEK_DEBOUNCE_MS = 500
const DRAG_DEBOUNCE_MS = 300
const REPORT_DEBOUNCE_MS = 700
/** Seeks stop this far before the end: the next unit would start while the viewer is still seeking. */
const END_MARGIN_SECONDS = 0.1

const report = (actionType: ActionType) => Reporting.sendReport('action', { actionType })

let reportTimer: ReturnType<typeof setTimeout> | undefined
function reportDebounced(actionType: ActionType): void {
  clearTimeout(reportTimer)
  reportTimer = setTimeout(() => report(actionType), REPORT_DEBOUNCE_MS)
}

let pauseCount = 0
/** The returned function tells whether the next unit has to start paused. */
export function createPauseCheck(isPausedAlready: boolean): () => boolean {
  const before = pauseCount
  return () => (isPausedAlready || pauseCount !== before) && audioStore.getState().paused
}

export function requestParentalUnlock(): void {
  const item = playingUnit()?.state.item
  if (!item) return
  const goOn = () => {
    extendParentalUnlock(item)
    if (playingUnit()?.phase === 'locked') resume()
  }
  audioStore.setState({ gate: { kind: 'code', item, goOn } })
}

function lock(unit: PlayingUnit): void {
  unit.phase = 'locked'
  unloadAudio()
  audioStore.setState({ paused: true, isParentalLocked: true })
  requestParentalUnlock()
}

/** Sends no report, unlike `onPlay`. */
export function resume(): void {
  const unit = playingUnit()
  if (!unit) return
  if (unit.state.item && needsParentalCode(unit.state.item)) lock(unit)
  else playUnlocked(unit)
}

function playUnlocked(unit: PlayingUnit): void {
  clearTimer(unit, 'resume')
  unit.pendingAutoResume = undefined
  unit.failures = 0
  audioStore.setState({ paused: false, isParentalLocked: false })
  const positionElsewhere = positionFromOtherDevice(unit)
  if (positionElsewhere) unit.position = positionElsewhere
  if (unit.phase === 'unloaded' || unit.phase === 'locked' || isBehindLive(unit)) return void load(unit)
  if (positionElsewhere || unit.timers.seek) seekEngine(unit)
  if (unit.phase === 'loading') watchForStall(unit)
  claimAudioFocus()
  audioCore().handle.play()
}

/** Pauses without sending a report, and cancels an automatic resume. */
export function pauseAudio(): void {
  const unit = playingUnit()
  if (!unit) return
  pauseCount += 1
  clearTimer(unit, 'resume')
  unit.pendingAutoResume = undefined
  audioStore.setState({ paused: true })
  audioCore().handle.pause()
}

export function onPlay(): void {
  report(ActionType.PLAYER_PAUSED)
  resume()
}

export function onPause(): void {
  report(ActionType.PLAYER_PAUSED)
  pauseAudio()
}

export function onPlayPause(): void {
  const { paused, isParentalLocked } = audioStore.getState()
  if (isParentalLocked) requestParentalUnlock()
  else if (paused) onPlay()
  else onPause()
}

/** Sends no report, unlike `onPlayPause`. */
export function togglePlay(): void {
  if (audioStore.getState().paused) resume()
  else pauseAudio()
}

function seekEngine(unit: PlayingUnit): void {
  clearTimer(unit, 'seek')
  const { core, handle } = audioCore()
  // After an error the seek has to wait, as the engine retries a failed file at the position of the failure.
  unit.hasPendingSeek = core.video.readyState === 0 || Boolean(core.video.error)
  if (!unit.hasPendingSeek) handle.seek(unit.position)
}

function seekTo(unit: PlayingUnit, seconds: number, debounceMs: number): void {
  unit.position = Math.max(0, Math.min(seconds, unit.duration - END_MARGIN_SECONDS))
  emitPosition()
  setTimer(unit, 'seek', debounceMs, () => seekEngine(unit))
}

/** Undefined for a station, or while the duration isn't known yet. */
function seekableUnit(): PlayingUnit | undefined {
  const unit = playingUnit()
  return unit && unit.duration > 0 ? unit : undefined
}

/** Pauses the audio while the viewer seeks. */
function seekBy(seconds: number, actionType: ActionType): void {
  const unit = seekableUnit()
  if (!unit) return
  const { handle } = audioCore()
  reportDebounced(actionType)
  seekTo(unit, unit.position + seconds, SEEK_DEBOUNCE_MS)
  const showsThumbnails = audioStore.getState().playerHost && handle.getTextTracks().some(isThumbnailTrack)
  if (unit.type === 'Podcasts' && showsThumbnails) pauseAudio()
  else {
    setTimer(unit, 'resume', PLAYER_AUTO_RESUME_TIMEOUT_MS, resume)
    if (audioStore.getState().paused) audioStore.setState({ paused: false })
    handle.pause()
  }
}

export const onRewind = (seconds: number): void => seekBy(-seconds, ActionType.PLAYER_REW)
export const onForward = (seconds: number): void => seekBy(seconds, ActionType.PLAYER_FWD)

/** `seconds` is negative for a step backwards. */
export const onScrubberPress = (seconds: number): void => (seconds < 0 ? onRewind(-seconds) : onForward(seconds))

/** Seeks without pausing the audio, unlike `seekBy`. */
export function onScrubberDrag(seconds: number): void {
  const unit = seekableUnit()
  if (!unit || !Number.isFinite(seconds)) return
  reportDebounced(ActionType.PLAYER_SCRUBBER)
  seekTo(unit, seconds, DRAG_DEBOUNCE_MS)
}

/** The rate is reset when music or radio starts. */
export function setPlaybackRate(rate: number): void {
  audioStore.setState({ desiredPlaybackRate: rate })
  audioCore().handle.playbackRate = rate
}
