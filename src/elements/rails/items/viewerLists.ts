// The rails that show the viewer's own lists. They are read from the profile, without a request.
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

/** `contentId` is the item that the page is about. Favourites and the watchlist leave it out. */
type ViewerList = (styling: RailDescriptor, contentId: string) => RailEntries

const visibleItemsOf = (itemsOf: (type: string) => ContentItem[]) => (styling: RailDescriptor, contentId: string) => {
  const type = listTypeOf(styling)
  if (!checkIfAccessToContent(type)) return []
  const isVisible = createVisibilityFilter()
  return itemsOf(type).filter(item => item._id !== contentId && isVisible(item))
}

const fetchWatchedContent = visibleItemsOf(getWatchlistForRails)
const fetchFavoritedContent = visibleItemsOf(getFavoritesForRails)

// The titles of the watchlist that were started but not finished. Each of these items contains its playback progress.
const fetchContinueContent: ViewerList = (styling, contentId) =>
  fetchWatchedContent(styling, contentId).filter(item => hasContinueProgress(item as unknown as WatchingEntry))

const fetchRecordedContent: ViewerList = () =>
  ((profileStore.getState().currentProfile.recordings ?? []) as ContentItem[]).filter(createVisibilityFilter())

/** For each source, the function that reads the list, and the part of the profile on which the list depends. */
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
