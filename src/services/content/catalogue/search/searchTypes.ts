import { CONTENT_TYPE_CONFIG, contentTypesByPriority } from '../../../../base/app/items/contentTypes'
import { isSearchableType, type SearchDataKey, searchDataKeyOf } from '../../../../base/app/stores/searchStore'
import type { ContentTypeName } from '../../../../base/schemas/contentItem'

const UNSUGGESTED: readonly ContentTypeName[] = ['Verticals', 'Games']

const kinds = contentTypesByPriority('Movies', 'Series', 'Albums', 'Courses', 'Podcasts', 'Shorts', 'RSSFeeds')
  .filter(isSearchableType)
  .map(type => {
    const { singular, isLive } = CONTENT_TYPE_CONFIG[type]
    return {
      type,
      isLive,
      slot: searchDataKeyOf(type),
      /** The key of the type's hits in the search response. */
      key: type === 'RSSFeeds' ? 'rssfeed' : singular,
      /** The `type` of a suggestion. Empty if the type isn't suggested. */
      suggestion: UNSUGGESTED.includes(type) ? '' : singular[0]!.toUpperCase() + singular.slice(1),
    }
  })

/** The types that the service searches, in the sequence of their suggestions. */
export const SERVICE_SEARCH_TYPES = kinds.filter(({ isLive }) => !isLive)
/** Live types are searched on the device, not by the service. */
export const DEVICE_SEARCH_TYPES = kinds.filter(({ isLive }) => isLive)

/**
 * The key of the search results for the list of a rail. A list is named after its content type, or after the page of
 * that type.
 */
export const LIST_TYPE_TO_SEARCH_SLOT: ReadonlyMap<string, SearchDataKey> = new Map(
  SERVICE_SEARCH_TYPES.flatMap(({ slot, type }) => [
    [type, slot],
    [CONTENT_TYPE_CONFIG[type].listRoute, slot],
  ]),
)
