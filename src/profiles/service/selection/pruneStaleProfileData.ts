// What a profile keeps although it has left the catalogue, and its reminders of programmes that are over.
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import { isComplete, isWithheld } from '../../../content/catalogue/completeness'
import type { ProfileData } from '../../../schemas/profiles'
import { idOf, type ListsByKey } from '../documents/listEntries'
import { removeStaleEntries } from '../lists/staleEntries'
import type { StaleEntries } from '../sync/changes'

// Recordings aren't items of the catalogue, and not every device loads games.
const PRUNED_TYPES = CONTENT_TYPES.filter(type => type !== 'Recordings' && type !== 'Games')

/** A television whose clock runs ahead by hours would take away, for all devices, what is still to come. */
const CLOCK_ERROR_SECONDS = 86_400

/** The document is the current profile's. */
export const pruneStaleProfileData = (document: ProfileData, nowSeconds: number) =>
  removeStaleEntries(findStaleEntries(document, nowSeconds))

export function findStaleEntries(document: ProfileData, nowSeconds: number): StaleEntries {
  const goneFrom = (lists: ListsByKey = {}, keyName: 'profileKey' | 'watchingsKey') => {
    const gone: Record<string, string[]> = {}
    for (const type of PRUNED_TYPES.filter(isComplete)) {
      const { flatListKey, [keyName]: key } = CONTENT_TYPE_CONFIG[type]
      const catalogue = contentStore.getState()[flatListKey]
      const ids = (lists[key] ?? []).map(idOf).filter(id => !catalogue.has(id) && !isWithheld(type, id))
      if (ids.length > 0) gone[key] = ids
    }
    return gone
  }
  return {
    favorites: goneFrom(document.favorites, 'profileKey'),
    watchings: goneFrom(document.watchings, 'watchingsKey'),
    reminders: (document.reminders ?? []).flatMap(({ program }) =>
      program?.e && Number(program.e) <= nowSeconds - CLOCK_ERROR_SECONDS ? [program.i ?? ''] : [],
    ),
  }
}
