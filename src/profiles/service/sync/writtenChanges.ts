// The storage takes whole documents. A device that had read one before another device's write, and wrote its own after
// it, has undone that write without knowing. So each document says which write of each device it still holds, and every
// device keeps what it has written until that can no longer happen. What is missing then is applied once more; what
// another device has changed on purpose stays. Older clients hand the marks of a profile's data on, but may write a copy
// that they have held for minutes. From the list of profiles they drop the marks.
import { deviceStore } from '../../../app/stores/deviceStore'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { isOfThisService, isSameDocument, replaces, type Waiting } from './changes'
import { read, type Shelf, write } from './shelf'

/** Between another device's reading of a document and its writing. */
const OVERTAKING_MS = 45_000
/** For so long, changes come back in a document that says nothing of this device, or that a look had found safe. */
const REPLAY_WINDOW_MS = 600_000
/** Nothing but a mark tells whether they were counted already, or whether the device was asked to sign out since. */
const NEED_A_MARK: readonly string[] = ['genresWatched', 'deviceSeen']
/** Where the title was watched on since, they would take the newer position away. */
const SOON_OUTDATED: readonly string[] = ['progress', 'watchlist']
const KEPT_CHANGES = 200
const KEPT_DEVICES = 20

/**
 * `write` is the number of the write that brought it: the time in milliseconds, but always above the one before.
 * `isSafe` when no device that reads before it writes can undo it any more.
 */
type Written = Waiting & { write: number; isSafe?: boolean }
/** The number of the latest write of each device. */
type Marked = { lastWrites?: unknown }

const WRITTEN: Shelf = {
  key: 'writtenProfileChanges',
  unpack: stored => recordsOf(stored).filter(({ write }) => Number.isFinite(write)),
  pack: changes => changes,
}

const allWritten = () => read(WRITTEN) as Written[]

export const allWrittenChanges = (): Written[] => allWritten().filter(isOfThisService)

const writtenChanges = (ref: DocumentRef) => allWrittenChanges().filter(change => isSameDocument(change, ref))

const isRecent = ({ at }: Waiting) => at >= Date.now() - REPLAY_WINDOW_MS

/** Whether another device may still undo something. */
export const needsLook = (ref: DocumentRef): boolean => writtenChanges(ref).some(({ isSafe }) => !isSafe)

const marksOf = ({ lastWrites }: Marked) =>
  Object.entries(isPlainObject(lastWrites) ? lastWrites : {}).filter((mark): mark is [string, number] =>
    Number.isFinite(mark[1]),
  )
const ownMark = (document: Marked) => marksOf(document).find(([id]) => id === deviceStore.getState().uniqueId)?.[1]

/** Of all that this device has written or tried to write: what the document holds, and what it lacks, oldest first. */
export function compareWithWritten(ref: DocumentRef, document: Marked): Record<'held' | 'missing', Written[]> {
  const mark = ownMark(document)
  const isHeld = ({ write }: Written) => mark !== undefined && write <= mark
  const comesBack = (change: Written) => {
    if (mark === undefined) return isRecent(change) && !NEED_A_MARK.includes(change.kind)
    return isRecent(change) || !(change.isSafe || SOON_OUTDATED.includes(change.kind))
  }
  const written = writtenChanges(ref)
  return {
    held: written.filter(isHeld),
    missing: written.filter(change => !isHeld(change) && comesBack(change)),
  }
}

/** The document with the mark of a new write. */
export function withNewMark<Content extends Marked>(document: Content): Content {
  const earlier = [ownMark(document) ?? 0, ...allWritten().map(change => change.write)]
  const write = Math.max(Date.now(), ...earlier.map(number => number + 1))
  const others = marksOf(document).sort(([, one], [, other]) => other - one)
  const lastWrites = { ...Object.fromEntries(others.slice(0, KEPT_DEVICES)), [deviceStore.getState().uniqueId]: write }
  return { ...document, lastWrites }
}

export function withoutMarks<Content extends Marked>(document: Content): Content {
  const { lastWrites: _, ...content } = document
  return content as Content
}

/** To be called before the write: one without an answer may have arrived, or arrive late. */
export function noteWrite(changes: Waiting[], document: Marked): void {
  const isReplaced = (one: Written) => changes.some(change => change.at === one.at || replaces(change, one))
  const kept = allWritten().filter(one => !isOfThisService(one) || !isReplaced(one))
  const written = changes.map(change => ({ ...change, write: ownMark(document), isSafe: undefined }))
  write(WRITTEN, [...kept, ...written].slice(-KEPT_CHANGES))
}

/** To be called when the document was read and holds all: what was written a while ago needs no further look. */
export function forgetSafeChanges(ref: DocumentRef): void {
  // A clock that was set back is no reason to keep them for longer.
  const isOld = ({ write }: Written) => Math.abs(Date.now() - write) >= OVERTAKING_MS
  const isKept = (change: Written) => change.profileId !== undefined && isRecent(change)
  const safe = writtenChanges(ref).filter(change => isOld(change) && !(change.isSafe && isKept(change)))
  if (safe.length === 0) return
  const isAmongSafe = ({ at }: Waiting) => safe.some(change => change.at === at)
  const kept = allWritten().filter(change => !isAmongSafe(change) || isKept(change))
  write(
    WRITTEN,
    kept.map(change => (isAmongSafe(change) ? { ...change, isSafe: true } : change)),
  )
}

export const forgetWritten = (isGone: (change: Waiting) => boolean = () => true): void =>
  write(
    WRITTEN,
    allWritten().filter(change => !isGone(change)),
  )
