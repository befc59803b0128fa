import { LIVE_EDGE_MIN_WATCH_MS } from '../../app/constants'
import { isLiveType } from '../../app/items/contentTypes'
import { playerStore } from '../../app/stores/playerStore'
import { flushPlaybackPosition } from '../../profiles/service/documentSync'
import { setRecommendations } from '../../profiles/service/recommendationCounts'
import { writeRecommendation } from '../../profiles/service/taste/tally'
import { markStartStep } from '../service/startMarks'
import { CREDITS_SECONDS, resumePosition, saveTitleProgress, storedProgressOf } from '../service/titles/titleProgress'
import type { Session } from './session'

/** Where in the title the viewer is, or is seeking to, in seconds. */
export const positionOf = ({ playerHandle }: Session): number =>
  playerStore.getState().seekPosition ?? playerHandle.current?.currentTime ?? 0

const isStored = (session: Session) => Math.abs(positionOf(session) - (session.run?.savedPosition ?? Infinity)) < 1

/** Where another device has got to, unless the viewer has moved on here. */
export function positionFromOtherDevice(session: Session): number | undefined {
  const { title } = session.store.getState()
  if (!title || title.isTrailer || isLiveType(title.type) || !isStored(session)) return undefined
  const stored = resumePosition(storedProgressOf(title))
  return stored && Math.abs(stored - positionOf(session)) > 1 ? stored : undefined
}

/**
 * A start that has shown nothing yet leaves the stored progress as it is. So does a picture that has stood still since
 * it was last stored: another device may have gone on.
 */
export function savePositionIfChanged(session: Session): void {
  const { run, store } = session
  if (store.getState().error || run?.playingSince === undefined || isStored(session)) return
  savePosition(session, Date.now() - run.playingSince)
}

/** It doesn't play on: another device may. */
export function saveProgress(session: Session): void {
  savePositionIfChanged(session)
  void flushPlaybackPosition()
}

export function savePosition(session: Session, watchedMs: number): void {
  const { title } = session.store.getState()
  const duration = session.playerHandle.current?.duration
  if (!title || !session.run || duration === undefined) return
  const reached = positionOf(session)
  session.run.savedPosition = reached
  // Who leaves an episode during its credits has seen it.
  const isOver = title.child && duration > 2 * CREDITS_SECONDS && duration - reached <= CREDITS_SECONDS
  saveTitleProgress(title, { position: isOver ? duration : reached, duration, watchedMs })
}

/** Counts what the title is about, once it has played, a channel for a minute: titles like it are then recommended. */
export function updateRecommendations({ store, run }: Session): void {
  const { title, error } = store.getState()
  if (!title || title.isTrailer || error || run?.playingSince === undefined) return
  const { type, item } = title
  if (isLiveType(type) && Date.now() - run.playingSince < LIVE_EDGE_MIN_WATCH_MS) return
  const contentType = type === 'CatchupTV' || type === 'Recordings' ? 'Channels' : type
  markStartStep('player_recommendations_start')
  const counts = [
    writeRecommendation({ contentType, tags: item.tags, genres: item.genres }),
    setRecommendations(item.genres),
  ]
  void Promise.all(counts).then(() => markStartStep('player_recommendations_end'))
}
