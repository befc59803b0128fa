// Resolves conflicts between devices by the times of the latest changes, which a document stores.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import type { AllProfiles } from '../../../base/schemas/profiles'
import { type DocumentChange, entityKeysOf, isDeletion, KEY_SEPARATOR, type PendingChange } from './changes'

export type TimestampedDocument = Pick<AllProfiles, 'lastChanges'>

/** The longest expected difference between the clocks of two devices that both know the service's time. */
export const MAX_CLOCK_SKEW_MS = 180_000
export const CONCURRENCY_WINDOW_MS = 600_000
/** The number of latest times that are stored. */
const MAX_TIMES = 400

// A negative time marks a deletion.
const isTime = (entry: [string, unknown]): entry is [string, number] => Number.isFinite(entry[1])

const timesOf = ({ lastChanges }: TimestampedDocument) => Object.entries(lastChanges?.times ?? {}).filter(isTime)

const isWithin = (key: string, container: string) => key.startsWith(container + KEY_SEPARATOR)

/** Whether a profile was used well after its deletion at the time `at`. */
export const wasUsedAfterDeletion = (data: TimestampedDocument, at: number): boolean =>
  timesOf(data).some(([, time]) => Math.abs(time) > at + CONCURRENCY_WINDOW_MS)

/** Removes from a change whatever newer changes override. Returns undefined if nothing is left. */
export function resolveConflicts(document: TimestampedDocument, change: PendingChange): PendingChange | undefined {
  const now = serviceTimeMs() + MAX_CLOCK_SKEW_MS
  // Times further in the future come from a wrong clock, and are ignored.
  const newer = timesOf(document).filter(([, time]) => Math.abs(time) >= change.at && Math.abs(time) <= now)
  const ignoresConcurrentUse = change.kind === 'playlist' || change.kind === 'profileDeleted'
  const isLaterUse = (time: number) =>
    Math.abs(time) > change.at + (ignoresConcurrentUse || time < 0 ? CONCURRENCY_WINDOW_MS : 0)
  const isEffective = entityKeysOf(change).map(
    key =>
      !newer.some(([other, time]) => other === key || (time < 0 && isWithin(key, other))) &&
      !(isDeletion(change) && newer.some(([other, time]) => isWithin(other, key) && isLaterUse(time))),
  )
  if (isEffective.every(Boolean)) return change
  if (!isEffective.includes(true)) return undefined
  const isKept = (_: unknown, index: number) => isEffective[index]
  if (change.kind === 'categoryTitles') return { ...change, ids: change.ids.filter(isKept) }
  if (change.kind !== 'profileChanged') return undefined
  return { ...change, fields: Object.fromEntries(Object.entries(change.fields).filter(isKept)) }
}

/** Whether an entry or anything in it was changed after the time `at`. */
export const isChangedSince = (document: TimestampedDocument, key: string, at: number): boolean =>
  timesOf(document).some(
    ([changedKey, time]) => Math.abs(time) > at && (changedKey === key || isWithin(changedKey, key)),
  )

export function withChangeTimes<Content extends TimestampedDocument>(
  document: Content,
  change: PendingChange,
): Content {
  const keys = entityKeysOf(change)
  const isDeleted = isDeletion(change)
  const others = timesOf(document).filter(
    ([other]) => !keys.includes(other) && !(isDeleted && keys.some(key => isWithin(other, key))),
  )
  const changed = keys.map((key): [string, number] => [key, isDeleted ? -change.at : change.at])
  const times = [...changed, ...others].sort(([, one], [, other]) => Math.abs(other) - Math.abs(one))
  const { lastChanges = {} } = document
  const since = Math.max(Number(lastChanges.since ?? serviceTimeMs()), Math.abs(times[MAX_TIMES]?.[1] ?? 0))
  const ofLaterVersions = Object.entries(lastChanges.times ?? {}).filter(entry => !isTime(entry))
  const recorded = Object.fromEntries([...times.slice(0, MAX_TIMES), ...ofLaterVersions])
  return { ...document, lastChanges: { ...lastChanges, since, times: recorded } }
}

/**
 * The time of the latest change that a new change may conflict with. `document` must be the one that the viewer sees.
 */
export function lastChangeTime(document: TimestampedDocument, change: DocumentChange): number {
  const keys = entityKeysOf(change as PendingChange)
  const mayConflict = ([other]: [string, number]) =>
    keys.some(key => key === other || isWithin(key, other) || isWithin(other, key))
  return Math.max(
    0,
    ...timesOf(document)
      .filter(mayConflict)
      .map(([, time]) => Math.abs(time)),
  )
}
