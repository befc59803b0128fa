// How the last load of each content type went. What couldn't be loaded may hold any item: the menu of an incomplete type
// stays, and nothing that a viewer keeps of it may be taken for gone.
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentTypeName } from '../../schemas/contentItem'

/** "spoilt": everything arrived, but some records couldn't be read, and nobody knows which items they were. */
type Load = 'complete' | 'spoilt' | 'incomplete'

const loads = new Map<ContentTypeName, Load>()
const withheld = new Map<string, ReadonlySet<string | undefined>>()

export const recordLoad = (type: ContentTypeName, load: Load) => void loads.set(type, load)

export const recordWithheld = (type: ContentTypeName, ids: ReadonlySet<string | undefined>) =>
  void withheld.set(type, ids)

/** Left out for the country that the device is in, or is taken to be in. At home the viewer has it again. */
export const isWithheld = (type: string, id: string | undefined) => withheld.get(type)?.has(id) === true

export const isIncomplete = (type: ContentTypeName) => loads.get(type) === 'incomplete'

// Whether an item that the catalogue lacks is gone for good. Before a load, and after signing out, nobody knows.
export const isComplete = (type: ContentTypeName) =>
  loads.get(type) === 'complete' && contentStore.getState()[CONTENT_TYPE_CONFIG[type].flatListKey].size > 0
