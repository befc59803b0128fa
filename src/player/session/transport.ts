// Playing, pausing and moving in what plays.

import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../app/constants'
import { isTV } from '../../app/device/platform'
import { playerStore } from '../../app/stores/playerStore'
import type { Gate } from '../../commerce/service/gateOrder'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../diagnostics/service/reports/reportTypes'
import { isThumbnailTrack } from '../service/engine/tracks'
import { programSpanOf } from '../service/titles/videoTitle'
import { positionFromOtherDevice, positionOf, savePosition, saveProgress } from './progress'
import type { Panel, Session } from './session'
import { restartPlayer } from './start'

const SEEK_REPORT_MS = 700

/** Stepping pauses. Played on from its very end, a title would begin anew instead of ending. */
const END_MARGIN_SECONDS = 0.1

const GATE_PANELS: Record<Gate, Panel> = { lock: 'parental', payment: 'payPerView', upsell: 'upsell' }

const report = (actionType: ActionType) => Reporting.sendReport('action', { actionType })

/** A run of steps is reported once, by its last one. */
const reportSeek = (session: Session, actionType: ActionType) =>
  session.timer('seekReport', SEEK_REPORT_MS, () => report(actionType))

/** What can't play yet is taken a step further: its code is asked for, its offer is shown, or it is tried again. */
export function playVideo(session: Session): void {
  const { gate, error } = session.store.getState()
  session.timer('resume')
  if (gate) session.store.setState({ panel: GATE_PANELS[gate], panelOpener: 'playpause' })
  else if (error) restartPlayer(session)
  else {
    const place = positionFromOtherDevice(session)
    if (place) session.playerHandle.current?.seek(place)
    playerStore.setState({ pausedIntentionally: false })
    session.playerHandle.current?.play()
  }
}

/** The controls stay while it is paused. */
export function pauseVideo(session: Session): void {
  session.timer('resume')
  playerStore.setState({ pausedIntentionally: true })
  session.playerHandle.current?.pause()
  session.controls.showControls()
}

/** The viewer goes on later, perhaps on another device. */
export function pauseAndSave(session: Session): void {
  pauseVideo(session)
  saveProgress(session)
}

/** A press on an ad leads to the advertiser's page. The ad waits meanwhile, as nobody sees it. */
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

/** Of a programme, only what has been broadcast. */
function lastPosition({ store, playerHandle }: Session): number {
  const span = programSpanOf(store.getState().title?.program)
  const end = (span ? span.end - span.start : (playerHandle.current?.duration ?? 0)) - END_MARGIN_SECONDS
  return span ? Math.min(end, playerStore.getState().liveEdgeSec ?? serviceTimeSeconds() - span.start) : end
}

/** Also in a film that has failed: it may have only a piece missing. */
function maySeek({ store, playerHandle }: Session): boolean {
  const { seekingEnabled, adsPlaying } = playerStore.getState()
  const { isPlayerReady, error } = store.getState()
  return seekingEnabled && isPlayerReady && !adsPlaying && (!error || Boolean(playerHandle.current?.duration))
}

function seekTo(session: Session, seconds: number): void {
  // On a channel that has gone on to its next programme, back into the one before too.
  const { start = 0 } = programSpanOf(session.store.getState().title?.program) ?? {}
  const first = Math.min(0, positionOf(session), (session.run?.admittedFrom ?? start) - start)
  if (session.run) session.run.hasLeftLiveEdge = true
  playerStore.getState().setForcedSeekPosition(Math.max(first, Math.min(seconds, lastPosition(session))))
  if (!session.store.getState().error) return
  // There it starts anew.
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

/** It stands still while the viewer goes on stepping. */
export function seekBy(session: Session, seconds: number, resumes = true): void {
  if (!maySeek(session)) return
  pauseVideo(session)
  seekTo(session, positionOf(session) + seconds)
  reportSeek(session, seconds < 0 ? ActionType.PLAYER_REW : ActionType.PLAYER_FWD)
  if (resumes) resumeSoon(session)
}

/** With a film's thumbnails the viewer looks for a scene, and says when it is found. */
export function onScrubberPress(session: Session, seconds: number): void {
  const hasThumbnails = session.playerHandle.current
    ?.getTextTracks()
    .some(track => isThumbnailTrack(track) && track.cues)
  seekBy(session, seconds, !(session.type === 'Movies' && hasThumbnails))
}
