// How far a profile has got in a title.
import { LIVE_EDGE_MIN_WATCH_MS, WATCHED_THRESHOLD } from '../../../app/constants'
import { isLiveType } from '../../../app/items/contentTypes'
import { findChild } from '../../../content/playback/watchingEntries'
import { manageWatching, watchingStatus } from '../../../profiles/service/lists/watchings'
import { markStartStep } from '../startMarks'
import { isBroadcastType, playedUnitOf, programSpanOf, type VideoTitle } from './videoTitle'

/** So near to its end a title counts as over: the credits are running. */
export const CREDITS_SECONDS = 20

type Progress = { position?: unknown; duration?: unknown }

export function resumePosition(stored: Progress | undefined): number {
  const [position, duration] = [Number(stored?.position), Number(stored?.duration)]
  return position > 0 && position < duration * WATCHED_THRESHOLD && duration - position > CREDITS_SECONDS ? position : 0
}

/** Catch-up and recordings are kept as programmes of their channel. */
const listedItem = ({ type, item }: VideoTitle) => ({
  ...item,
  _contentType: isBroadcastType(type) ? 'Channels' : type,
})

export function storedProgressOf(title: VideoTitle): Progress | undefined {
  const entry = watchingStatus(listedItem(title))
  if (title.program) return entry?.programs?.find(({ _id }) => _id === title.program?.i)
  return title.child ? findChild(entry, title.unit._id) : entry?.progress
}

/** Zapping through a channel leaves no trace; a while on it does, where its programmes can be watched later. */
function isWorthKeeping({ type, item, program, isTrailer }: VideoTitle, watchedMs: number): boolean {
  if (!isLiveType(type)) return !isTrailer
  return Boolean(program && item.interactivetv?.catchuptv_enabled) && watchedMs >= LIVE_EDGE_MIN_WATCH_MS
}

/**
 * Who has missed more of a programme than they have seen keeps the place from before: its recording goes on from there,
 * and not from the final score.
 */
function placeOnAir(title: VideoTitle, position: number, watchedMs: number): number {
  // Begun it is in any case: that makes the channel one to go on with.
  const before = Number(storedProgressOf(title)?.position) || 1
  const seen = watchedMs / 1000
  return position - before - seen > seen ? before : position
}

export function saveTitleProgress(
  title: VideoTitle,
  played: { position: number; duration: number; watchedMs: number },
): void {
  const { type, unit, child, program } = title
  const span = programSpanOf(program)
  const duration = span ? span.end - span.start : Math.round(played.duration)
  if (!isWorthKeeping(title, played.watchedMs) || duration <= 0 || played.position < 0) return
  const unitName = playedUnitOf(type)
  const part = child && unitName && { [unitName]: { _id: unit._id, ...child } }
  const reached = Math.min(duration, Math.floor(played.position))
  // The next episode may be left as soon as it has begun by itself. Without a place it would count as skipped.
  const begun = child ? Math.max(1, reached) : reached
  const position = isLiveType(type) ? placeOnAir(title, reached, played.watchedMs) : begun
  const watched = { data: listedItem(title), isWatching: false, duration, position, program: program, ...part }
  markStartStep('player_watching_start')
  void manageWatching(watched).then(() => markStartStep('player_watching_end'))
}
