// Keeps what this device has written until no other device can undo it any more. The storage takes whole documents: a
// device that had read one before another's write, and wrote its own after it, has undone that write without knowing.
// So each document says which write of each device it still holds. What is missing is applied once more; what another
// device has changed on purpose stays. Older clients hand the marks of a profile's data on, but may write a copy that
// they have held for minutes. From the list of profiles they drop the marks.
import { isOfThisService } from '../../../app/operator/serviceLabel'
import { deviceStore } from '../../../app/stores/deviceStore'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { ageOf } from './ages'
import { isSameDocument, replaces, type Waiting } from './changes'
import { type ChangeGroup, putStored, readStored, removeStored } from './storedChanges'

/** The longest time between a device's reading of a document and its writing. */
export const OVERTAKING_MS = 45_000
/** For so long, changes come back in a document that says nothing of this device, or that a look had found safe. */
const REPLAY_WINDOW_MS = 600_000
/** Nothing but a mark tells whether they were counted already, or whether the device was asked to sign out since. */
const NEED_A_MARK: readonly string[] = ['genresWatched', 'deviceSeen']
/** Where the title was watched on since, they would take the newer position away. */
const takesOffTheList = (change: Waiting) =>
  (change.kind === 'progress' && change.isWatching) || (change.kind === 'watchlist' && !change.desired)
const KEPT_CHANGES = 200
const KEPT_WRITERS = 20

/**
 * `write` is the number of the latest write that brought it: the time in milliseconds, but always above the one before.
 * `since` has the first one of each writer: all later ones bring it too, and any of them may be the last to arrive. Earlier
 * versions kept only the latest. `isSafe` when no device that reads before it writes can undo it any more.
 */
type Written = Waiting & { write: number; since?: Record<string, number>; writer?: string; isSafe?: boolean }
/** The number of the latest write of each writer. */
type Marked = { lastWrites?: unknown }

const WRITTEN: ChangeGroup = {
  name: 'writtenProfileChanges',
  unpack: stored => recordsOf(stored).filter(({ write }) => Number.isFinite(write)),
}

const allWritten = () => readStored(WRITTEN) as Written[]

export const allWrittenChanges = (): Written[] => allWritten().filter(isOfThisService)

const writtenChanges = (ref: DocumentRef) => allWrittenChanges().filter(change => isSameDocument(change, ref))

const isRecent = ({ at }: Waiting) => ageOf(at) <= REPLAY_WINDOW_MS

/** Whether another device may still undo something. */
export const needsLook = (ref: DocumentRef): boolean => writtenChanges(ref).some(({ isSafe }) => !isSafe)

const marksOf = ({ lastWrites }: Marked) =>
  Object.entries(isPlainObject(lastWrites) ? lastWrites : {}).filter((mark): mark is [string, number] =>
    Number.isFinite(mark[1]),
  )

// Two tabs may undo one another's writes as two devices do, so each page that is opened is a writer of its own.
const page = Math.random().toString(36).slice(2, 8)
const deviceId = () => deviceStore.getState().uniqueId
const ownWriter = () => `${deviceId()}/${page}`
const isOfThisDevice = (writer: string) => `${writer}/`.startsWith(`${deviceId()}/`)

/** The latest write of each page on other devices that the document holds. */
export const writesElsewhere = (document: Marked): Record<string, number> =>
  Object.fromEntries(marksOf(document).filter(([writer]) => !isOfThisDevice(writer)))

// The oldest versions had one mark for the device.
const sinceOf = ({ since, write, writer = deviceId() }: Written) => since ?? { [writer]: write }

/**
 * Only of what has waited for a while, or was written already: whoever is pressing right now is right. A device may have
 * slept for hours, which only the clocks can tell; where they are wrong, `knownPlace` still knows what is no news.
 */
export const isWrittenElsewhereSince = ({ at, write }: Waiting & { write?: number }, document: Marked): boolean =>
  (write !== undefined || at < Date.now() - OVERTAKING_MS) &&
  marksOf(document).some(([writer, mark]) => !isOfThisDevice(writer) && mark > at)

/** Of all that this device has written or tried to write: what the document holds, and what it lacks, oldest first. */
export function compareWithWritten(ref: DocumentRef, document: Marked): Record<'held' | 'missing', Written[]> {
  const marks = marksOf(document)
  // Nobody drops the marks of a profile's data. One that has others, and room for more, is older than what is missing.
  const isOlder = ref.profileId !== undefined && marks.length > 0 && marks.length < KEPT_WRITERS
  const isKnown = isOlder || marks.some(([writer]) => isOfThisDevice(writer))
  const isHeld = (change: Written) => marks.some(([writer, mark]) => mark >= (sinceOf(change)[writer] ?? Infinity))
  const comesBack = (change: Written) => {
    if (!isKnown) return isRecent(change) && !NEED_A_MARK.includes(change.kind)
    return isRecent(change) || !(change.isSafe || takesOffTheList(change))
  }
  const written = writtenChanges(ref)
  return {
    held: written.filter(isHeld),
    missing: written.filter(change => !isHeld(change) && comesBack(change)),
  }
}

/** The document with the mark of a new write. */
export function withNewMark<Content extends Marked>(document: Content): Content {
  const written = allWritten()
  const marks = marksOf(document).sort(([, one], [, other]) => other - one)
  const ownMarks = marks.filter(([writer]) => isOfThisDevice(writer)).map(([, mark]) => mark)
  const write = Math.max(Date.now(), ...[...ownMarks, ...written.map(change => change.write)].map(number => number + 1))
  // Of this device's closed pages, only those count whose changes may still be missed. Of the latest it may not know yet.
  const isNeeded = ([id, mark]: [string, number]) =>
    !isOfThisDevice(id) || mark > write - OVERTAKING_MS || written.some(change => id in sinceOf(change))
  const kept = marks.filter(isNeeded).slice(0, KEPT_WRITERS)
  return { ...document, lastWrites: { ...Object.fromEntries(kept), [ownWriter()]: write } }
}

export function withoutMarks<Content extends Marked>(document: Content): Content {
  const { lastWrites: _, ...content } = document
  return content as Content
}

/** To be called before the write: one without an answer may have arrived, or arrive late. */
export function noteWrite(changes: Waiting[], document: Marked): void {
  const earlier = allWritten()
  forgetWritten(one => isOfThisService(one) && changes.some(change => replaces(change, one)))
  const writer = ownWriter()
  const write = marksOf(document).find(([id]) => id === writer)?.[1] ?? 0
  for (const change of changes) {
    const before = earlier.find(({ at }) => at === change.at)
    const since = { [writer]: write, ...(before && sinceOf(before)) }
    putStored(WRITTEN, { ...change, write, writer, since, isSafe: undefined })
  }
  removeStored(WRITTEN, allWritten().slice(0, -KEPT_CHANGES))
}

/** To be called when the document was read and holds all: what was written a while ago needs no further look. */
export function forgetSafeChanges(ref: DocumentRef): void {
  const isOld = ({ write }: Written) => ageOf(write) >= OVERTAKING_MS
  const isKept = (change: Written) => change.profileId !== undefined && isRecent(change)
  for (const change of writtenChanges(ref).filter(isOld)) {
    if (!isKept(change)) removeStored(WRITTEN, [change])
    else if (!change.isSafe) putStored(WRITTEN, { ...change, isSafe: true })
  }
}

export const forgetWritten = (isGone: (change: Waiting) => boolean = () => true): void =>
  removeStored(WRITTEN, allWritten().filter(isGone))
