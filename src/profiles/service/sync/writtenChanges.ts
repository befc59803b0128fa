// Keeps what this device has written until no other device can undo it any more. The storage takes whole documents: a
// device that had read one before another's write, and wrote its own after it, has undone that write without knowing.
// The document lacks the time of such a change then (`lastChanges`), and whoever had made it applies it once more. Older
// clients hand these times on with a profile's data, but may write a copy that they have held for minutes. From the list of
// profiles they drop them.
import { serviceTimeMs } from '../../../app/clocks/serviceClock'
import { belongsToCurrentService } from '../../../app/operator/serviceLabel'
import { deviceStore } from '../../../app/stores/deviceStore'
import type { DocumentRef } from '../documents/localCopies'
import { isSameDocument, type PendingChange, supersedes } from './changes'
import type { TimestampedDocument } from './lastWriteWins'
import { type ChangeGroup, putStored, readStored, removeStored } from './storedChanges'

/** The longest time between a device's reading of a document and its writing. */
export const MAX_READ_TO_WRITE_MS = 45_000
/** For so long, changes come back in a document that knows nothing of them, or that a look had found safe. */
const REPLAY_WINDOW_MS = 600_000
/** Only a document that knows them tells whether they were counted already, or whether the device was sent away since. */
const NEED_THEIR_TIME: readonly string[] = ['genresWatched', 'deviceSeen']
const KEPT_CHANGES = 200

/** `write`: when it was written last. `isSafe` when no device that reads before it writes can undo it any more. */
type Written = PendingChange & { write: number; isSafe?: boolean }

const WRITTEN: ChangeGroup = { name: 'writtenProfileChanges' }

const allWritten = () => readStored(WRITTEN) as Written[]

export const allWrittenChanges = (): Written[] => allWritten().filter(belongsToCurrentService)

const writtenChanges = (ref: DocumentRef) => allWrittenChanges().filter(change => isSameDocument(change, ref))

const isRecent = ({ at }: PendingChange) => serviceTimeMs() - at <= REPLAY_WINDOW_MS

/** Whether another device may still undo something. */
export const needsVerification = (ref: DocumentRef): boolean => writtenChanges(ref).some(({ isSafe }) => !isSafe)

/** Of all that this device has written or tried to write, what comes back where the document lacks it. */
export const changesToRepeat = (ref: DocumentRef, { lastChanges }: TimestampedDocument): PendingChange[] =>
  writtenChanges(ref).filter(change => {
    if (change.write < Number(lastChanges?.since ?? Infinity))
      return isRecent(change) && !NEED_THEIR_TIME.includes(change.kind)
    return isRecent(change) || !change.isSafe
  })

/** To be called before the write: one without an answer may have arrived, or arrive late. */
export function noteWrite(changes: PendingChange[]): void {
  forgetWritten(one => belongsToCurrentService(one) && changes.some(change => supersedes(change, one)))
  for (const change of changes) putStored(WRITTEN, { ...change, write: serviceTimeMs(), isSafe: undefined })
  removeStored(WRITTEN, allWritten().slice(0, -KEPT_CHANGES))
}

/**
 * To be called when the document was read and holds all: what was written a while ago needs no further look. A clock that
 * was ahead has dated it later than now.
 */
export function forgetSafeChanges(ref: DocumentRef): void {
  for (const change of writtenChanges(ref).filter(
    ({ write }) => Math.abs(serviceTimeMs() - write) >= MAX_READ_TO_WRITE_MS,
  )) {
    if (!isRecent(change)) removeStored(WRITTEN, [change])
    else if (!change.isSafe) putStored(WRITTEN, { ...change, isSafe: true })
  }
}

export const forgetWritten = (isGone: (change: PendingChange) => boolean = () => true): void =>
  removeStored(WRITTEN, allWritten().filter(isGone))

const page = Math.random().toString(36).slice(2, 8)
export const currentWriterId = () => `${deviceStore.getState().uniqueId}/${page}`
