import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { LIVE_EDGE_MIN_WATCH_MS } from '../../../base/app/constants'
import { isLiveType } from '../../../base/app/items/contentTypes'
import { playerStore } from '../../../base/app/stores/playerStore'
import { markStartStep } from '../../../services/player/markStartStep'
import {
  CREDITS_SECONDS,
  resumePosition,
  saveTitleProgress,
  storedProgressOf,
} from '../../../services/player/titles/titleProgress'
import { programSpanOf } from '../../../services/player/titles/videoTitle'
import { flushPlaybackPosition } from '../../../services/profiles/documentSync'
import { setRecommendations } from '../../../services/profiles/recommendationCounts'
import { writeRecommendation } from '../../../services/profiles/taste/tally'
import type { Session } from './session'

/** Where in the title the viewer is, or is seeking to, in seconds. */
export const positionOf = ({ playerHandle }: Session): number =>
  playerStore.getState().seekPosition ?? playerHandle.current?.currentTime ?? 0

/**
 * The Unix time of the broadcast that the viewer is watching. Undefined at the live edge, and on a channel whose
 * positions aren't known to count from the programme's start (`liveEdgeSec`).
 */
export function broadcastTimeOf(session: Session): number | undefined {
  const { title, isPlayerReady } = session.store.getState()
  if (!isPlayerReady) return session.viewing.broadcastTime
  const { seekingEnabled, liveEdgeSec } = playerStore.getState()
  const span = programSpanOf(title?.program)
  return span && session.playback?.hasLeftLiveEdge && seekingEnabled && liveEdgeSec !== null
    ? span.start + positionOf(session)
    : undefined
}

const isPositionSaved = (session: Session) =>
  Math.abs(positionOf(session) - (session.viewing.savedPosition ?? Infinity)) < 1

/** The position that another device has saved, unless playback has moved on here. */
export function positionFromOtherDevice(session: Session): number | undefined {
  const { title } = session.store.getState()
  if (!title || title.isTrailer || isLiveType(title.type) || !isPositionSaved(session)) return undefined
  const stored = resumePosition(storedProgressOf(title))
  return stored && Math.abs(stored - positionOf(session)) > 1 ? stored : undefined
}

/** Saves nothing if the position hasn't changed since the last save: another device may have saved a newer one. */
export function savePositionIfChanged(session: Session): void {
  const { playback, store } = session
  if (store.getState().error || playback?.playingSince === undefined || isPositionSaved(session)) return
  savePosition(session, elapsedTimeMs() - playback.playingSince)
}

/** Saves the position, and sends it to the service immediately. */
export function saveProgress(session: Session): void {
  savePositionIfChanged(session)
  void flushPlaybackPosition()
}

export function savePosition(session: Session, watchedMs: number): void {
  const { title } = session.store.getState()
  const duration = session.playerHandle.current?.duration
  if (!title || !session.playback || duration === undefined) return
  const position = positionOf(session)
  session.viewing.savedPosition = position
  // Episodes and lessons count as watched once their credits begin, unless they are very short.
  const isOver = title.child && duration > 2 * CREDITS_SECONDS && duration - position <= CREDITS_SECONDS
  saveTitleProgress(title, { position: isOver ? duration : position, duration, watchedMs })
}

/** Counts the title's tags and genres for recommendations. */
export function updateRecommendations({ store, playback }: Session): void {
  const { title, error } = store.getState()
  if (!title || title.isTrailer || error || playback?.playingSince === undefined) return
  const { type, item } = title
  if (isLiveType(type) && elapsedTimeMs() - playback.playingSince < LIVE_EDGE_MIN_WATCH_MS) return
  const contentType = type === 'CatchupTV' || type === 'Recordings' ? 'Channels' : type
  markStartStep('player_recommendations_start')
  const counts = [
    writeRecommendation({ contentType, tags: item.tags, genres: item.genres }),
    setRecommendations(item.genres),
  ]
  void Promise.all(counts).then(() => markStartStep('player_recommendations_end'))
}
