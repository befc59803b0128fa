// What the search makes of each content type.
import { CONTENT_TYPE_CONFIG, typesStartingWith } from '../../../app/items/contentTypes'
import { isSearchableType, type SearchSlot, searchSlotOf } from '../../../app/stores/searchStore'
import type { ContentTypeName } from '../../../schemas/contentItem'

/** Only televisions suggest, and those show neither reels nor games. */
const UNSUGGESTED: readonly ContentTypeName[] = ['Verticals', 'Games']

const kinds = typesStartingWith('Movies', 'Series', 'Albums', 'Courses', 'Podcasts', 'Shorts', 'RSSFeeds')
  .filter(isSearchableType)
  .map(type => {
    const { singular, isLive } = CONTENT_TYPE_CONFIG[type]
    return {
      type,
      isLive,
      slot: searchSlotOf(type),
      /** Under which the service answers with hits. */
      key: type === 'RSSFeeds' ? 'rssfeed' : singular,
      /** As what a title is suggested. */
      suggestion: UNSUGGESTED.includes(type) ? '' : singular[0]!.toUpperCase() + singular.slice(1),
    }
  })

/** In the order of their suggestions. */
export const SEARCH_KINDS = kinds.filter(({ isLive }) => !isLive)
/** The service doesn't know what is live: it is searched on the device. */
export const LIVE_KINDS = kinds.filter(({ isLive }) => isLive)

/** Rails name a type, or the page of its titles. */
export const LIST_TYPE_TO_SEARCH_SLOT: ReadonlyMap<string, SearchSlot> = new Map(
  SEARCH_KINDS.flatMap(({ slot, type }) => [
    [type, slot],
    [CONTENT_TYPE_CONFIG[type].listRoute, slot],
  ]),
)
