// Remembers what this device has written, to apply it again if another device overwrites it.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { belongsToCurrentService } from '../../../base/app/operator/serviceSlug'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { DocumentRef } from '../documents/localCopies'
import { MAX_READ_TO_WRITE_MS } from '../storage/signedRequest'
import { isSameDocument, type PendingChange, supersedes } from './changes'
import type { TimestampedDocument } from './lastWriteWins'
import { type ChangeGroup, readStoredChanges, removeStoredChanges, storeChange } from './storedChanges'

/**
 * Changes this recent are applied again even if they were verified before: older clients may overwrite them with
 * outdated copies.
 */
const REPLAY_WINDOW_MS = 600_000
/**
 * These kinds of changes aren't applied again if the document's change times don't reach back to their write: counts
 * could be added twice, and a revoked device be readmitted.
 */
const TIMES_REQUIRED: readonly string[] = ['genresWatched', 'deviceSeen']
const MAX_CHANGES = 200

/**
 * `write` is the time of the last attempt to write the change. `isSafe`: a device that read the document before the
 * write can no longer overwrite the change, unless it runs an older version.
 */
type Written = PendingChange & { write: number; isSafe?: boolean }

const WRITTEN_CHANGES: ChangeGroup = { name: 'writtenProfileChanges' }

const allWritten = () => readStoredChanges(WRITTEN_CHANGES) as Written[]

export const allWrittenChanges = (): Written[] => allWritten().filter(belongsToCurrentService)

const writtenChanges = (ref: DocumentRef) => allWrittenChanges().filter(change => isSameDocument(change, ref))

const isRecent = ({ at }: PendingChange) => serviceTimeMs() - at <= REPLAY_WINDOW_MS

export const needsVerification = (ref: DocumentRef): boolean => writtenChanges(ref).some(({ isSafe }) => !isSafe)

/**
 * The changes that this device has written or tried to write, and that are applied again if the document lacks them.
 */
export const changesToReapply = (ref: DocumentRef, { lastChanges }: TimestampedDocument): PendingChange[] =>
  writtenChanges(ref).filter(change => {
    if (change.write < Number(lastChanges?.since ?? Infinity))
      return isRecent(change) && !TIMES_REQUIRED.includes(change.kind)
    return isRecent(change) || !change.isSafe
  })

/** Must be called before the write, which may succeed even without a response. */
export function trackWrittenChanges(changes: PendingChange[]): void {
  forgetWrittenChanges(one => belongsToCurrentService(one) && changes.some(change => supersedes(change, one)))
  for (const change of changes) storeChange(WRITTEN_CHANGES, { ...change, write: serviceTimeMs(), isSafe: undefined })
  removeStoredChanges(WRITTEN_CHANGES, allWritten().slice(0, -MAX_CHANGES))
}

/**
 * If the document was found, `changesToReapply` must be called first: it could otherwise miss overwritten changes.
 * `Math.abs`: a wrong clock may have dated a write in the future.
 */
export function markSafeChanges(ref: DocumentRef): void {
  for (const change of writtenChanges(ref).filter(
    ({ write }) => Math.abs(serviceTimeMs() - write) >= MAX_READ_TO_WRITE_MS,
  )) {
    if (!isRecent(change)) removeStoredChanges(WRITTEN_CHANGES, [change])
    else if (!change.isSafe) storeChange(WRITTEN_CHANGES, { ...change, isSafe: true })
  }
}

export const forgetWrittenChanges = (isGone: (change: PendingChange) => boolean = () => true): void =>
  removeStoredChanges(WRITTEN_CHANGES, allWritten().filter(isGone))

const pageId = Math.random().toString(36).slice(2, 8)
export const currentWriterId = () => `${deviceStore.getState().uniqueId}/${pageId}`
