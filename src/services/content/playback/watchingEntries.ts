// The last child or programme of a watching entry is the most recent one.
import { WATCHED_THRESHOLD } from '../../../base/app/constants'
import type { PlayedChild } from '../../../base/app/items/adapterTypes'
import type { WatchingEntry } from '../../../base/schemas/watchings'

type Entry = WatchingEntry | null | undefined
type ChildProgress = NonNullable<WatchingEntry['children']>[number]

export const childList = (entry: Entry): ChildProgress[] => entry?.children ?? []
export const lastChild = (entry: Entry) => childList(entry).at(-1)
export const findChild = (entry: Entry, id: string) => childList(entry).find(({ _id }) => _id === id)

/** The latest stored position and duration, in seconds. */
export function latestProgress(entry: Entry): { duration: number; position: number } | undefined {
  const latest = entry?.progress ?? lastChild(entry) ?? entry?.programs?.at(-1)
  return latest && { duration: Number(latest.duration ?? 0), position: Number(latest.position ?? 0) }
}

/** Whether the latest stored position is above 0, and below the share of the duration that counts as watched. */
export function hasContinueProgress(entry: Entry): boolean {
  const { duration = 0, position = 0 } = latestProgress(entry) ?? {}
  return position > 0 && position < WATCHED_THRESHOLD * duration
}

type Season = { episodes?: readonly { _id: string }[] }

/**
 * The index of the season with the last watched episode. The stored index may be outdated, so it is only the fallback.
 */
export function resolveWatchedSeasonIndex(entry: Entry, seasons: readonly Season[] = []): number {
  const watched = lastChild(entry)
  if (!watched) return 0
  const found = seasons.findIndex(({ episodes = [] }) => episodes.some(({ _id }) => _id === watched._id))
  return found >= 0 ? found : Number(watched.subChildIndex ?? 0)
}

type Reported = { duration?: unknown; position?: unknown }

/** Replaces missing and invalid times by 0. */
export function toStorableProgress({ duration, position }: Reported): { duration: number; position: number } {
  const seconds = (time: unknown) => (Number.isFinite(Number(time)) ? Number(time) : 0)
  return { duration: seconds(duration), position: seconds(position) }
}

/** Moves the played child to the end of the children, with its new progress. */
export function withPlayedChild(
  children: ChildProgress[],
  played: PlayedChild | undefined,
  progress: Reported,
): ChildProgress[] {
  if (!played) return children
  const { _id, childIndex, subChildIndex } = played
  const indexes = { _id, childIndex, ...(subChildIndex !== undefined && { subChildIndex }) }
  return [
    ...children.filter(child => child._id !== _id),
    { ...children.find(child => child._id === _id), ...indexes, ...toStorableProgress(progress) },
  ]
}
