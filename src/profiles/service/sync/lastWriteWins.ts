// Of two changes the later made holds, whichever arrives first. So a document says when each thing in it was changed last,
// and a change that has waited, or that another device's write has undone, leaves alone what was changed since.
import { serviceTimeMs } from '../../../app/clocks/serviceClock'
import type { AllProfiles } from '../../../schemas/profiles'
import { type DocumentChange, entityKeysOf, isDeletion, KEY_SEPARATOR, type PendingChange } from './changes'

export type TimestampedDocument = Pick<AllProfiles, 'lastChanges'>

/** At most, those of two devices that have heard the time. */
export const MAX_CLOCK_SKEW_MS = 180_000
/**
 * What is done within this time may be done without knowing of one another. A playlist or a profile is gone then: nothing
 * that is done in it brings it back. A title that is added brings back its category, and a place the film; one that is
 * taken out doesn't.
 */
export const CONCURRENT_MS = 600_000
/** More than a household changes in some weeks. */
const KEPT = 400

const isTime = (entry: [string, unknown]): entry is [string, number] => Number.isFinite(entry[1])

const timesOf = ({ lastChanges }: TimestampedDocument) => Object.entries(lastChanges?.times ?? {}).filter(isTime)

const isWithin = (thing: string, whole: string) => thing.startsWith(whole + KEY_SEPARATOR)

/** Whether anybody has gone on with a profile since it was deleted. */
export const isUsedSince = (data: TimestampedDocument, at: number): boolean =>
  timesOf(data).some(([, time]) => Math.abs(time) > at + CONCURRENT_MS)

/** What is left of a change when others were made since. */
export function resolveConflicts(document: TimestampedDocument, change: PendingChange): PendingChange | undefined {
  const now = serviceTimeMs() + MAX_CLOCK_SKEW_MS
  // A time that is still to come was noted by a wrong clock.
  const since = timesOf(document).filter(([, time]) => Math.abs(time) >= change.at && Math.abs(time) <= now)
  const isForGood = change.kind === 'playlist' || change.kind === 'profileDeleted'
  const isUse = (time: number) => Math.abs(time) > change.at + (isForGood || time < 0 ? CONCURRENT_MS : 0)
  const isDue = entityKeysOf(change).map(
    thing =>
      !since.some(([other, time]) => other === thing || (time < 0 && isWithin(thing, other))) &&
      !(isDeletion(change) && since.some(([other, time]) => isWithin(other, thing) && isUse(time))),
  )
  if (isDue.every(Boolean)) return change
  if (!isDue.includes(true)) return undefined
  const isLeft = (_: unknown, index: number) => isDue[index]
  if (change.kind === 'categoryTitles') return { ...change, ids: change.ids.filter(isLeft) }
  if (change.kind !== 'profileChanged') return undefined
  return { ...change, fields: Object.fromEntries(Object.entries(change.fields).filter(isLeft)) }
}

/** Whether anything of a thing was changed after that time. */
export const isChangedSince = (document: TimestampedDocument, whole: string, at: number): boolean =>
  timesOf(document).some(([thing, time]) => Math.abs(time) > at && (thing === whole || isWithin(thing, whole)))

export function withChangeTimes<Content extends TimestampedDocument>(
  document: Content,
  change: PendingChange,
): Content {
  const things = entityKeysOf(change)
  const isGone = isDeletion(change)
  const others = timesOf(document).filter(
    ([other]) => !things.includes(other) && !(isGone && things.some(thing => isWithin(other, thing))),
  )
  const changed = things.map((thing): [string, number] => [thing, isGone ? -change.at : change.at])
  const times = [...changed, ...others].sort(([, one], [, other]) => Math.abs(other) - Math.abs(one))
  const { lastChanges = {} } = document
  const since = Math.max(Number(lastChanges.since ?? serviceTimeMs()), Math.abs(times[KEPT]?.[1] ?? 0))
  const ofLaterVersions = Object.entries(lastChanges.times ?? {}).filter(entry => !isTime(entry))
  const kept = Object.fromEntries([...times.slice(0, KEPT), ...ofLaterVersions])
  return { ...document, lastChanges: { ...lastChanges, since, times: kept } }
}

/** When anything was changed last that a new change may contradict, as far as the viewer can have seen it. */
export function lastChangeTime(document: TimestampedDocument, change: DocumentChange): number {
  const things = entityKeysOf(change as PendingChange)
  const isAbout = ([other]: [string, number]) =>
    things.some(thing => thing === other || isWithin(thing, other) || isWithin(other, thing))
  return Math.max(
    0,
    ...timesOf(document)
      .filter(isAbout)
      .map(([, time]) => Math.abs(time)),
  )
}
