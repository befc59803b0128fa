// How the last load of each content type went. What couldn't be loaded may hold any item: the menu of an incomplete type
// stays, and nothing that a viewer keeps of it may be taken for gone.
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentTypeName } from '../../schemas/contentItem'

const loads = new Map<ContentTypeName, 'complete' | 'incomplete'>()

export const recordLoad = (type: ContentTypeName, complete: boolean) =>
  void loads.set(type, complete ? 'complete' : 'incomplete')

export const isIncomplete = (type: ContentTypeName) => loads.get(type) === 'incomplete'

// Whether an item that the catalogue lacks is gone for good. Before a load, and after signing out, nobody knows.
export const isComplete = (type: ContentTypeName) =>
  loads.get(type) === 'complete' && contentStore.getState()[CONTENT_TYPE_CONFIG[type].flatListKey].size > 0
