// What was changed here in the last minutes of favourites, lists, playlists and categories. It is applied to every fresh
// copy, so a device that wrote at the same moment doesn't undo it for good.
import type { DocumentRef } from '../documents/localCopies'
import { isSameDocument, replaces, type Waiting } from './changes'

const REPLAY_WINDOW_MS = 600_000
const REPLAY_LOG_LIMIT = 200
const REPLAYED: readonly string[] = ['favorite', 'watchlist', 'playlist', 'ownList']

let log: Waiting[] = []

type Place = { screen: string; name: string }

const isAboutCategory = ({ screen, name }: Place, change: Waiting): boolean =>
  'screen' in change && 'name' in change && change.screen === screen && change.name === name

export function recordMembershipReplay(change: Waiting): void {
  const add = (one: Waiting) => {
    log = [...log.filter(earlier => !replaces(change, earlier)), one].slice(-REPLAY_LOG_LIMIT)
  }
  if (change.kind === 'categoryCreated' || change.kind === 'categoryDeleted') {
    // What was done to an earlier category of that name isn't meant for this one.
    log = log.filter(one => !isAboutCategory(change, one))
    add(change)
  } else if (change.kind === 'categoryRenamed') {
    // From now on its earlier name may stand for another one.
    log = log.map(one => (isAboutCategory(change, one) ? { ...one, name: change.to } : one))
    add(change)
  } else if (change.kind === 'categoryTitles') {
    // Another device may have deleted the category since.
    add({ ...change, onlyIfThere: true })
  } else if (REPLAYED.includes(change.kind)) {
    add(change)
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
