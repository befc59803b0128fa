import { lacksAccess } from '../../commerce/entitlements'
import { downloadKeyForItem } from '../../downloads/cachedItems'
import { PlaybackQueue, type PlaybackQueueEntry } from './PlaybackQueue'
import { isIdPlayableNow } from './playableNow'

type Child = { _id: string }

function isEntryPlayable({ id, item }: PlaybackQueueEntry): boolean {
  const hasOwnId = typeof item === 'object' && item !== null && '_id' in item && typeof item._id === 'string'
  return isIdPlayableNow(hasOwnId ? downloadKeyForItem(item as Child) : id)
}

const queueOf = <Item>(entries: PlaybackQueueEntry<Item>[], currentId: string | undefined, wrap = false) =>
  new PlaybackQueue(entries, currentId, { wrap }, isEntryPlayable)

const entriesOf = <Item extends Child>(parentId: string, items: readonly Item[]): PlaybackQueueEntry<Item>[] =>
  items.map((item, originalIndex) => ({ id: item._id, item, parentId, originalIndex }))

export function buildSeriesQueue<Episode extends Child>(
  series: Child & { seasons?: readonly { episodes?: readonly Episode[] }[] },
  currentId: string,
) {
  const entries = (series.seasons ?? []).flatMap(({ episodes = [] }, seasonIndex) =>
    entriesOf(series._id, episodes).map(entry => ({ ...entry, seasonIndex })),
  )
  return queueOf(entries, currentId)
}

export const buildCourseQueue = <Lesson extends Child>(
  course: Child & { lessons?: readonly Lesson[] },
  currentId: string,
) => queueOf(entriesOf(course._id, course.lessons ?? []), currentId)

const buildInOrder = <Item extends Child>(parentId: string, items: readonly Item[], currentId: string) =>
  queueOf(entriesOf(parentId, items), currentId)

export const buildAlbumQueue = buildInOrder
export const buildAudiobookQueue = buildInOrder
export const buildContentPlaylistQueue = buildInOrder

/** Podcasts play in the reverse of their listed sequence, which normally begins with the newest episode. */
export const buildPodcastQueue = <Episode extends Child>(
  parentId: string,
  episodes: readonly Episode[],
  currentId: string,
) => queueOf(entriesOf(parentId, episodes).reverse(), currentId)

type FeedItem = { entryId?: string; uid?: string; _id?: string }

export function buildFeedQueue<Item extends FeedItem>(parentId: string, items: readonly Item[], currentId: string) {
  const entries = items.map((item, originalIndex) => ({
    id: item.entryId ?? item.uid ?? item._id ?? String(originalIndex),
    item,
    parentId,
    originalIndex,
  }))
  return queueOf(entries.reverse(), currentId)
}

type PlaylistUnit = { id: string; parentId?: string; parent?: Parameters<typeof lacksAccess>[0] }

/** Units that the viewer has no access to are skipped. */
export function buildPlaylistQueue<Unit extends PlaylistUnit>(
  units: readonly Unit[],
  currentId = units[0]?.id,
  wrap = false,
) {
  const entries = units.map((item, originalIndex) => ({
    id: item.id,
    item,
    parentId: item.parentId,
    originalIndex,
  }))
  return new PlaybackQueue(entries, currentId, { wrap }, entry => {
    const { parent } = entry.item as PlaylistUnit
    return isEntryPlayable(entry) && !(parent && lacksAccess(parent))
  })
}

export const buildSingleEntryQueue = <Item extends Child>(item: Item) =>
  queueOf([{ id: item._id, item, originalIndex: 0 }], item._id)
