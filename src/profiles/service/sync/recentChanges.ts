// The favourites and list entries that were set here in the last minutes. They are applied to every fresh copy, so a
// device that wrote at the same moment doesn't undo them for good.
import type { DocumentRef } from '../documents/localCopies'
import { isSameDocument, type ProfileIntent, replaces, type Waiting } from './changes'

const REPLAY_WINDOW_MS = 600_000
const REPLAY_LOG_LIMIT = 200

let log: Waiting<ProfileIntent>[] = []

export function recordMembershipReplay(change: Waiting): void {
  if (change.kind === 'favorite' || change.kind === 'watchlist') {
    log = [...log.filter(earlier => !replaces(change, earlier)), change].slice(-REPLAY_LOG_LIMIT)
  } else if (change.kind === 'progress') {
    // Who watches a title again has taken back its removal from the list.
    const { _id: id, _contentType: contentType } = change.data
    log = log.filter(earlier => !replaces({ ...change, kind: 'watchlist', contentType, id, desired: true }, earlier))
  }
}

export const recentChanges = (ref: DocumentRef): Waiting[] =>
  log.filter(change => isSameDocument(change, ref) && change.at >= Date.now() - REPLAY_WINDOW_MS)

export function forgetRecentChanges(): void {
  log = []
}
