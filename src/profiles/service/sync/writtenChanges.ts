// The storage takes whole documents. A device that had read one before another device's write, and wrote its own after
// it, has undone that write without knowing. So each document says which write of each device it still holds, and every
// device keeps what it has written until that can no longer happen. What is missing then is applied once more; what
// another device has changed on purpose stays.
import { deviceStore } from '../../../app/stores/deviceStore'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { isOfThisService, isSameDocument, replaces, type Waiting } from './changes'
import { read, type Shelf, write } from './shelf'

/** Between another device's reading of a document and its writing. */
const OVERTAKING_MS = 45_000
/** For so long, changes are applied to a document that says nothing of this device. */
const REPLAY_WINDOW_MS = 600_000
const KEPT_CHANGES = 200
const KEPT_DEVICES = 20

/** `write` is the number of the write that brought it: the time in milliseconds, but always above the one before. */
type Written = Waiting & { write: number }
/** The number of the latest write of each device. */
type Marked = { lastWrites?: unknown }

const WRITTEN: Shelf = { key: 'writtenProfileChanges', unpack: recordsOf, pack: changes => changes }

const allWritten = () => read(WRITTEN) as Written[]

export const allWrittenChanges = (): Written[] => allWritten().filter(isOfThisService)

const writtenChanges = (ref: DocumentRef) => allWrittenChanges().filter(change => isSameDocument(change, ref))

export const hasWrittenChanges = (ref: DocumentRef): boolean => writtenChanges(ref).length > 0

const marksOf = ({ lastWrites }: Marked) =>
  Object.entries(isPlainObject(lastWrites) ? lastWrites : {}).filter((mark): mark is [string, number] =>
    Number.isFinite(mark[1]),
  )
const ownMark = (document: Marked) => marksOf(document).find(([id]) => id === deviceStore.getState().uniqueId)?.[1]

/** Of all that this device has written or tried to write: what the document holds, and what it lacks, oldest first. */
export function compareWithWritten(ref: DocumentRef, document: Marked): Record<'held' | 'missing', Written[]> {
  const mark = ownMark(document)
  const isRecent = ({ at, kind }: Written) => at >= Date.now() - REPLAY_WINDOW_MS && kind !== 'genresWatched'
  const written = writtenChanges(ref)
  return {
    held: written.filter(change => mark !== undefined && change.write <= mark),
    missing: written.filter(change => (mark === undefined ? isRecent(change) : change.write > mark)),
  }
}

/** The document with the mark of a new write. */
export function withNewMark<Content extends Marked>(document: Content): Content {
  const write = Math.max(Date.now(), (ownMark(document) ?? 0) + 1)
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
  const written = changes.map(change => ({ ...change, write: ownMark(document) }))
  write(WRITTEN, [...kept, ...written].slice(-KEPT_CHANGES))
}

/** Nobody can undo any more what was written a while ago and is still there. */
export function forgetSafeChanges(held: Written[]): void {
  // A clock that was set back is no reason to keep them for longer.
  const safe = held.filter(one => Math.abs(Date.now() - one.write) >= OVERTAKING_MS)
  if (safe.length > 0) forgetWritten(one => safe.some(({ at }) => at === one.at))
}

export const forgetWritten = (isGone: (change: Waiting) => boolean = () => true): void =>
  write(
    WRITTEN,
    allWritten().filter(change => !isGone(change)),
  )
