// Reads the viewer's own lists from the profile, without a request.
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { checkIfAccessToContent } from '../../../services/content/catalogue/menus'
import { getFavoritesForRails, getWatchlistForRails } from '../../../services/content/catalogue/profileLists'
import { hasContinueProgress } from '../../../services/content/playback/watchingEntries'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import { listTypeOf, RailSource } from '../elements'
import type { RailEntries } from './entries'

/** Favourites and the watchlist leave out the item with the id `contentId`. */
type ViewerList = (styling: RailDescriptor, contentId: string) => RailEntries

const visibleItemsOf = (itemsOf: (type: string) => ContentItem[]) => (styling: RailDescriptor, contentId: string) => {
  const type = listTypeOf(styling)
  if (!checkIfAccessToContent(type)) return []
  const isVisible = createVisibilityFilter()
  return itemsOf(type).filter(item => item._id !== contentId && isVisible(item))
}

const fetchWatchedContent = visibleItemsOf(getWatchlistForRails)
const fetchFavoritedContent = visibleItemsOf(getFavoritesForRails)

// The titles of the watchlist that can be continued.
const fetchContinueContent: ViewerList = (styling, contentId) =>
  fetchWatchedContent(styling, contentId).filter(item => hasContinueProgress(item as unknown as WatchingEntry))

const fetchRecordedContent: ViewerList = () =>
  ((profileStore.getState().currentProfile.recordings ?? []) as ContentItem[]).filter(createVisibilityFilter())

/** For each source, the function that reads the list, and the list's field in the profile. */
const VIEWER_LISTS = new Map<
  string | undefined,
  { read: ViewerList; profileKey: 'watchings' | 'favorites' | 'recordings' }
>([
  [RailSource.Watched, { read: fetchWatchedContent, profileKey: 'watchings' }],
  [RailSource.Continue, { read: fetchContinueContent, profileKey: 'watchings' }],
  [RailSource.Favorites, { read: fetchFavoritedContent, profileKey: 'favorites' }],
  [RailSource.Recordings, { read: fetchRecordedContent, profileKey: 'recordings' }],
])

export const viewerListOf = ({ content }: RailDescriptor) => VIEWER_LISTS.get(content?.type)
