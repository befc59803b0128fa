import { browserStorage } from '../../../host/stored/storage'
import type { PlainObject } from '../../../schemas/values'
import type { Waiting } from './changes'

/** One stored key, and the form that its changes have there. */
export type Shelf = { key: string; unpack(stored: unknown): PlainObject[]; pack(changes: Waiting[]): unknown }

// What a full or forbidden storage refused lasts at least as long as the page.
const refused = new Map<Shelf, Waiting[]>()

export function read(shelf: Shelf): Waiting[] {
  try {
    return refused.get(shelf) ?? (shelf.unpack(JSON.parse(browserStorage.get(shelf.key) ?? 'null')) as Waiting[])
  } catch {
    return []
  }
}

export function write(shelf: Shelf, changes: Waiting[]): void {
  try {
    if (changes.length > 0) browserStorage.set(shelf.key, JSON.stringify(shelf.pack(changes)))
    else browserStorage.remove(shelf.key)
    refused.delete(shelf)
  } catch {
    refused.set(shelf, changes)
  }
}
