// Playing, pausing and moving in what plays. Steps add up, and only the last place reaches the engine.
import { PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../app/constants'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../diagnostics/service/reports/reportTypes'
import { isThumbnailTrack } from '../../player/service/engine/tracks'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { extendParentalUnlock, needsParentalCode } from './parentalUnlock'
import { claimAudioFocus, emitPosition, isBehindLive, load, unload, watchForStall } from './playback'
import { clearTimer, type PlayingUnit, playingUnit, setTimer } from './playingUnit'
import { positionFromOtherDevice } from './progress'

const SEEK_DEBOUNCE_MS = 500
const DRAG_DEBOUNCE_MS = 300
const REPORT_DEBOUNCE_MS = 700
/** A step never reaches the very end, where the next unit would begin under the viewer's finger. */
const END_MARGIN_SECONDS = 0.1

const report = (actionType: ActionType) => Reporting.sendReport('action', { actionType })

let reporting: ReturnType<typeof setTimeout> | undefined
function reportBurst(actionType: ActionType): void {
  clearTimeout(reporting)
  reporting = setTimeout(() => report(actionType), REPORT_DEBOUNCE_MS)
}

let pauses = 0
/** The returned function says whether a pause was asked for since, or stood already, and still holds. */
export function watchForPause(isPausedAlready: boolean): () => boolean {
  const before = pauses
  return () => (isPausedAlready || pauses !== before) && audioStore.getState().paused
}

/** Opens the dialog for the code; a right one plays what is locked. */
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
  unload()
  audioStore.setState({ paused: true, isParentalLocked: true })
  requestParentalUnlock()
}

/** Without a report. What is broken is tried again. */
export function resume(): void {
  const unit = playingUnit()
  if (!unit) return
  if (unit.state.item && needsParentalCode(unit.state.item)) lock(unit)
  else playOn(unit)
}

function playOn(unit: PlayingUnit): void {
  clearTimer(unit, 'resume')
  unit.awaits = undefined
  audioStore.setState({ paused: false, isParentalLocked: false })
  const place = positionFromOtherDevice(unit)
  if (place) unit.position = place
  if (unit.phase === 'broken' || unit.phase === 'locked' || isBehindLive(unit)) {
    unit.breaks = 0
    void load(unit)
    return
  }
  if (place || unit.timers.seek) moveEngine(unit)
  if (unit.phase === 'loading') watchForStall(unit)
  claimAudioFocus()
  audioCore().handle.play()
}

/** Without a report. Nothing that was under way undoes it: not a seek, not a start, not a line that comes back. */
export function pauseAudio(): void {
  const unit = playingUnit()
  if (!unit) return
  pauses += 1
  clearTimer(unit, 'resume')
  unit.awaits = undefined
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

/** Without a report: while the viewer browses. */
export function togglePlay(): void {
  if (audioStore.getState().paused) resume()
  else pauseAudio()
}

function moveEngine(unit: PlayingUnit): void {
  clearTimer(unit, 'seek')
  const { core, handle } = audioCore()
  // After an error the engine loads anew, at the place where it broke off.
  unit.seeksWhenLoaded = core.video.readyState === 0 || Boolean(core.video.error)
  if (!unit.seeksWhenLoaded) handle.seek(unit.position)
}

function seekTo(unit: PlayingUnit, seconds: number, quietMs: number): void {
  unit.position = Math.max(0, Math.min(seconds, unit.duration - END_MARGIN_SECONDS))
  emitPosition()
  setTimer(unit, 'seek', quietMs, () => moveEngine(unit))
}

/** A station can't be moved in, nor what hasn't told its length yet. */
function seekable(): PlayingUnit | undefined {
  const unit = playingUnit()
  return unit && unit.duration > 0 ? unit : undefined
}

/** It is silent while the viewer goes on stepping. */
function seekBy(seconds: number, actionType: ActionType): void {
  const unit = seekable()
  if (!unit) return
  const { handle } = audioCore()
  reportBurst(actionType)
  seekTo(unit, unit.position + seconds, SEEK_DEBOUNCE_MS)
  // With the thumbnails of a video in view the viewer looks for a scene, and says when it is found.
  const isLooking = audioStore.getState().playerHost && handle.getTextTracks().some(isThumbnailTrack)
  if (unit.type === 'Podcasts' && isLooking) pauseAudio()
  else {
    setTimer(unit, 'resume', PLAYER_AUTO_RESUME_TIMEOUT_MS, resume)
    if (audioStore.getState().paused) audioStore.setState({ paused: false })
    handle.pause()
  }
}

export const onRewind = (seconds: number): void => seekBy(-seconds, ActionType.PLAYER_REW)
export const onForward = (seconds: number): void => seekBy(seconds, ActionType.PLAYER_FWD)

/** `seconds` is negative for a step to the left. */
export const onScrubberPress = (seconds: number): void => (seconds < 0 ? onRewind(-seconds) : onForward(seconds))

/** It plays on, or stays paused. */
export function onScrubberDrag(seconds: number): void {
  const unit = seekable()
  if (!unit || !Number.isFinite(seconds)) return
  reportBurst(ActionType.PLAYER_SCRUBBER)
  seekTo(unit, seconds, DRAG_DEBOUNCE_MS)
}

/** Holds from one spoken unit to the next; music takes it back to 1. */
export function setPlaybackRate(rate: number): void {
  audioStore.setState({ desiredPlaybackRate: rate })
  audioCore().handle.playbackRate = rate
}
