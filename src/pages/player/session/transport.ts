// Plays, pauses and seeks.

import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../../base/app/constants'
import { isTV } from '../../../base/app/device/platform'
import { playerStore } from '../../../base/app/stores/playerStore'
import type { Gate } from '../../../services/commerce/gateSequence'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'
import { isThumbnailTrack } from '../../../services/player/engine/tracks'
import { programSpanOf } from '../../../services/player/titles/videoTitle'
import { positionFromOtherDevice, positionOf, savePosition, saveProgress } from './progress'
import type { Panel, Session } from './session'
import { restartPlayer } from './start'

const SEEK_REPORT_MS = 700

/** Seeking stops this long before the end, because a title that is resumed at its very end would restart. */
const END_MARGIN_SECONDS = 0.1

const GATE_PANELS: Record<Gate, Panel> = { lock: 'parental', payment: 'payPerView', upsell: 'upsell' }

const report = (actionType: ActionType) => Reporting.sendReport('action', { actionType })

/** Several seeks in a row are reported once, as the last one. */
const reportSeek = (session: Session, actionType: ActionType) =>
  session.timer('seekReport', SEEK_REPORT_MS, () => report(actionType))

/** Resumes playback, opens the dialog of a closed gate, or retries after an error. */
export function playVideo(session: Session): void {
  const { gate, error } = session.store.getState()
  session.timer('resume')
  if (gate) session.store.setState({ panel: GATE_PANELS[gate], panelOpener: 'playpause' })
  else if (error) {
    session.viewing.retriedUntil = undefined
    restartPlayer(session)
  } else {
    const position = positionFromOtherDevice(session)
    if (position) session.playerHandle.current?.seek(position)
    playerStore.setState({ pausedIntentionally: false })
    session.playerHandle.current?.play()
  }
}

export function pauseVideo(session: Session): void {
  session.timer('resume')
  playerStore.setState({ pausedIntentionally: true })
  session.playerHandle.current?.pause()
  session.controls.showControls()
}

/** Pauses playback and saves the position, because the viewer may continue on another device. */
export function pauseAndSave(session: Session): void {
  pauseVideo(session)
  saveProgress(session)
}

/** Returns whether the playing ad has opened its page. */
export function openAdClickThrough(session: Session): boolean {
  if (isTV() || !playerStore.getState().adsPlaying || !session.playerHandle.current?.openAdClickThrough()) return false
  pauseVideo(session)
  return true
}

export function onPlayPause(session: Session): void {
  const { stream, error } = session.store.getState()
  if (stream && !error) report(ActionType.PLAYER_PAUSED)
  if (session.playerHandle.current?.paused ?? true) playVideo(session)
  else pauseAndSave(session)
}

/** Shortly before the end of the title or, for a programme on air, the live edge. */
function lastSeekablePosition({ store, playerHandle }: Session): number {
  const span = programSpanOf(store.getState().title?.program)
  const end = (span ? span.end - span.start : (playerHandle.current?.duration ?? 0)) - END_MARGIN_SECONDS
  return span ? Math.min(end, playerStore.getState().liveEdgeSec ?? serviceTimeSeconds() - span.start) : end
}

/** Seeking can also be possible after an error: another part of the title may be playable. */
function maySeek({ store, playerHandle }: Session): boolean {
  const { seekingEnabled, adsPlaying } = playerStore.getState()
  const { isPlayerReady, error, title } = store.getState()
  const hasKnownEnd = Boolean(playerHandle.current?.duration || (!error && programSpanOf(title?.program)))
  return seekingEnabled && isPlayerReady && !adsPlaying && hasKnownEnd
}

function seekTo(session: Session, seconds: number): void {
  // On a channel the viewer can also seek back into earlier programmes, but not before `earliestSeekTime`.
  const { start = 0 } = programSpanOf(session.store.getState().title?.program) ?? {}
  const firstPosition = Math.min(0, positionOf(session), (session.playback?.earliestSeekTime ?? start) - start)
  if (session.playback) session.playback.hasLeftLiveEdge = true
  playerStore
    .getState()
    .setForcedSeekPosition(Math.max(firstPosition, Math.min(seconds, lastSeekablePosition(session))))
  if (!session.store.getState().error) return
  // After an error, a film or an episode restarts at its saved position, so the new position is saved.
  savePosition(session, Number.POSITIVE_INFINITY)
  resumeSoon(session)
}

const resumeSoon = (session: Session) =>
  session.timer('resume', PLAYER_AUTO_RESUME_TIMEOUT_MS, () => playVideo(session))

export function onScrubberDrag(session: Session, seconds: number): void {
  const hasPast = session.type !== 'Channels' || session.store.getState().title?.item.interactivetv?.catchuptv_enabled
  if (!maySeek(session) || !hasPast) return
  seekTo(session, seconds)
  reportSeek(session, ActionType.PLAYER_SCRUBBER)
}

/** With `resumes`, playback continues shortly after the last step. */
export function seekBy(session: Session, seconds: number, resumes = true): void {
  if (!maySeek(session)) return
  pauseVideo(session)
  seekTo(session, positionOf(session) + seconds)
  reportSeek(session, seconds < 0 ? ActionType.PLAYER_REW : ActionType.PLAYER_FWD)
  if (resumes) resumeSoon(session)
}

/** Playback continues shortly after the last step, except in a film with thumbnails. */
export function onScrubberPress(session: Session, seconds: number): void {
  const hasThumbnails = session.playerHandle.current
    ?.getTextTracks()
    .some(track => isThumbnailTrack(track) && track.cues)
  seekBy(session, seconds, !(session.type === 'Movies' && hasThumbnails))
}
