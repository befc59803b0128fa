// Scores how much a profile prefers a content type, from what it has watched, its watchlist and its favourites.
import type { ProfileData } from '../../schemas/profiles'
import type { WatchingEntry } from '../../schemas/watchings'
import { CONTENT_TYPES, getTypeConfig } from '../items/contentTypes'

export const AFFINITY_CONSTANTS = {
  /** The base score of an entry whose watched share is above 0. */
  W_VIEW: 1,
  /** Multiplied by the watched share, and added to `W_VIEW`. */
  W_COMPLETION: 2,
  W_FAVORITE: 2,
  /** The score of an entry whose watched share is 0 or unknown. */
  W_WATCHLIST: 1.5,
  /** From this share on, an entry counts as watched to its end. */
  WATCHED_RATIO: 0.95,
  /** With fewer entries and favourites in total, the scores aren't reliable. */
  MIN_SIGNAL: 10,
  /** A rail moves above the previous scored rail if its content type's score is higher by at least this fraction. */
  PROMOTION_MARGIN: 0.35,
}

const SCORED_TYPES: readonly string[] = CONTENT_TYPES.filter(
  type => type !== 'Verticals' && type !== 'Playlists' && type !== 'Recordings',
)

export const isScoredType = (type: string) => SCORED_TYPES.includes(type)

type Lists = Pick<ProfileData, 'watchings' | 'favorites'>

function scoreOfEntry({ progress, children, programs }: WatchingEntry): number {
  const { W_VIEW, W_COMPLETION, W_WATCHLIST, WATCHED_RATIO } = AFFINITY_CONSTANTS
  const { duration, position } = progress ?? children?.at(-1) ?? programs?.at(-1) ?? {}
  const share = Number(position) / Number(duration)
  if (!(Number(duration) > 0 && share > 0)) return W_WATCHLIST
  return W_VIEW + W_COMPLETION * (share >= WATCHED_RATIO ? 1 : share)
}

export function scoreForType({ watchings, favorites }: Lists, type: string) {
  const { watchingsKey, profileKey } = getTypeConfig(type)
  const entries: WatchingEntry[] = watchings?.[watchingsKey] ?? []
  const count = favorites?.[profileKey]?.length ?? 0
  return {
    score: entries.reduce((sum, entry) => sum + scoreOfEntry(entry), count * AFFINITY_CONSTANTS.W_FAVORITE),
    signalCount: entries.length + count,
  }
}

export function computeAffinity(profile: Lists) {
  const scores: Record<string, number> = {}
  let totalSignal = 0
  for (const type of SCORED_TYPES) {
    const { score, signalCount } = scoreForType(profile, type)
    scores[type] = score
    totalSignal += signalCount
  }
  return { scores, totalSignal }
}
