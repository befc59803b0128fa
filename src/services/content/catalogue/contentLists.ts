// Loads the lists that the operator has compiled for rails and heroes. A missing list counts as empty.

import { isTV } from '../../../base/app/device/platform'
import {
  getContentAdapter,
  getSubItemAdapter,
  hasContentAdapter,
  hasSubItemAdapter,
} from '../../../base/app/items/contentAdapters'
import { getTypeConfig } from '../../../base/app/items/contentTypes'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { SubItem } from '../../../base/schemas/subItem'
import { isPlainObject, type PlainObject, recordsOf } from '../../../base/schemas/values'
import { createVisibilityFilter } from '../visibleItems'
import { filterContentByBundle } from './catalogueItems'
import { fetchListFile } from './listFile'

export type ListedItem = ContentItem | SubItem

// Lists of episodes and songs: their folder, and the adapter of their entries.
const SUB_ITEM_LISTS = new Map([
  ['Pods', { folder: ['podcasts', 'pods-lists'], subItemType: 'podcast-episodes' }],
  ['Songs', { folder: ['albums', 'songs-lists'], subItemType: 'album-songs' }],
])

export const isMixedListType = (type = '') => ['mixed', 'mixedcontent'].includes(type.toLowerCase())
const isSubItemListType = (type: string) => SUB_ITEM_LISTS.has(type)

export function subItemListParentType(type: string) {
  const list = SUB_ITEM_LISTS.get(type)
  return list && getSubItemAdapter(list.subItemType).parentContentType
}

/** `includeSubItems`: whether a mixed list also returns episodes, songs and the like. */
export async function fetchContentList(
  type: string,
  listId: string,
  { includeSubItems = false } = {},
): Promise<ListedItem[]> {
  const isMixed = isMixedListType(type)
  if (!listId || !(isMixed || hasContentAdapter(type))) return []
  const folder = isMixed ? 'mixed' : getContentAdapter(type).config.contentKey
  const entries = await fetchEntries(folder, 'lists', `${listId}_list.json`)
  const items: ListedItem[] = isMixed
    ? prepareMixedItems(entries, includeSubItems)
    : filterContentByBundle(type, entries)
  return items.filter(createVisibilityFilter())
}

async function fetchEntries(...segments: string[]): Promise<PlainObject[]> {
  const file = await fetchListFile(...segments)
  const list: unknown = Array.isArray(file) ? file[0] : undefined
  return isPlainObject(list) ? recordsOf(list.items) : []
}

// Episodes, songs and the like are left out if their parent is hidden from the profile, but kept if the catalogue lacks
// the parent.
function prepareMixedItems(entries: PlainObject[], includeSubItems: boolean): ListedItem[] {
  const isVisible = createVisibilityFilter()
  return entries.flatMap(({ contentType, _contentType, ...entry }): ListedItem[] => {
    const type = String(contentType || _contentType)
    if (hasContentAdapter(type)) {
      const isForOtherDevices = isTV() && getContentAdapter(type).type === 'Games'
      return isForOtherDevices ? [] : filterContentByBundle(type, [entry])
    }
    if (!includeSubItems || !hasSubItemAdapter(type)) return []
    const adapter = getSubItemAdapter(type)
    const child = adapter.prepareItem(entry)
    const parentId = adapter.getParentRef(child)?._id
    const parent = parentId && getContentAdapter(adapter.parentContentType).getFlatList().get(parentId)
    return parent && !isVisible(parent) ? [] : [child]
  })
}

// Leaves out episodes and songs whose parent is hidden from the profile or missing in the catalogue.
async function fetchSubItemList(listType: string, listId: string): Promise<SubItem[]> {
  const list = SUB_ITEM_LISTS.get(listType)
  if (!list || !listId) return []
  const entries = await fetchEntries(...list.folder, `${listId}_list.json`)
  const adapter = getSubItemAdapter(list.subItemType)
  const parents = contentStore.getState()[getTypeConfig(adapter.parentContentType).flatListKey]
  const isVisible = createVisibilityFilter()
  return entries.flatMap(entry => {
    if (!entry._id) return []
    const item = adapter.prepareItem(entry)
    if (!item.parent_id) return item
    const parent = parents.get(item.parent_id)
    if (!parent || !isVisible(parent)) return []
    return item.images ? item : { ...item, images: parent.images }
  })
}

/** Empty for a mixed list. */
export async function fetchAssignedList(type: string, listId: string): Promise<ListedItem[]> {
  if (isSubItemListType(type)) return fetchSubItemList(type, listId)
  return isMixedListType(type) ? [] : fetchContentList(type, listId)
}
