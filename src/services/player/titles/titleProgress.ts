// Reads and saves how far a profile has watched a title.
import { LIVE_EDGE_MIN_WATCH_MS, WATCHED_THRESHOLD } from '../../../base/app/constants'
import { isLiveType } from '../../../base/app/items/contentTypes'
import { findChild } from '../../content/playback/watchingEntries'
import { manageWatching, watchingStatus } from '../../profiles/lists/watchings'
import { markStartStep } from '../markStartStep'
import { isBroadcastType, playedUnitKeyOf, programSpanOf, type VideoTitle } from './videoTitle'

/** The assumed length of the credits. */
export const CREDITS_SECONDS = 20

type Progress = { position?: unknown; duration?: unknown }

export function resumePosition(stored: Progress | undefined): number {
  const [position, duration] = [Number(stored?.position), Number(stored?.duration)]
  return position > 0 && position < duration * WATCHED_THRESHOLD && duration - position > CREDITS_SECONDS ? position : 0
}

/** The record under which the progress is saved: catch-up and recordings are saved as programmes of their channel. */
const listedItem = ({ type, item }: VideoTitle) => ({
  ...item,
  _contentType: isBroadcastType(type) ? 'Channels' : type,
})

export function storedProgressOf(title: VideoTitle): Progress | undefined {
  const entry = watchingStatus(listedItem(title))
  if (title.program) return entry?.programs?.find(({ _id }) => _id === title.program?.i)
  return title.child ? findChild(entry, title.unit._id) : entry?.progress
}

/** Zapping past a live channel saves nothing. */
function shouldSave({ type, item, program, isTrailer }: VideoTitle, watchedMs: number): boolean {
  if (!isLiveType(type)) return !isTrailer
  return Boolean(program && item.interactivetv?.catchuptv_enabled) && watchedMs >= LIVE_EDGE_MIN_WATCH_MS
}

/** Returns the earlier position if the viewer has since missed more of the programme than they saw. */
function positionOnAir(title: VideoTitle, position: number, watchedMs: number): number {
  // At least 1: with the position 0 the channel wouldn't appear under "Continue watching".
  const before = Number(storedProgressOf(title)?.position) || 1
  const watchedSeconds = watchedMs / 1000
  return position - before - watchedSeconds > watchedSeconds ? before : position
}

export function saveTitleProgress(
  title: VideoTitle,
  played: { position: number; duration: number; watchedMs: number },
): void {
  const { type, unit, child, program } = title
  const span = programSpanOf(program)
  const duration = span ? span.end - span.start : Math.round(played.duration)
  if (!shouldSave(title, played.watchedMs) || duration <= 0 || played.position < 0) return
  const unitName = playedUnitKeyOf(type)
  const unitProgress = child && unitName && { [unitName]: { _id: unit._id, ...child } }
  const reached = Math.min(duration, Math.floor(played.position))
  // At least 1: with the position 0, the viewer could continue with a later episode.
  const onDemandPosition = child ? Math.max(1, reached) : reached
  const position = isLiveType(type) ? positionOnAir(title, reached, played.watchedMs) : onDemandPosition
  const watched = { data: listedItem(title), isWatching: false, duration, position, program: program, ...unitProgress }
  markStartStep('player_watching_start')
  void manageWatching(watched).then(() => markStartStep('player_watching_end'))
}
