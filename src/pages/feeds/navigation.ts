// The pages of a feed share their navigation state with the player.
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import type { ContentItemOf } from '../../base/schemas/contentItem'
import type { FeedEpisode, NewsItem, ParsedFeed } from '../../services/feeds/feed'

/** A feed as listed in the catalogue. */
export type CatalogueFeed = ContentItemOf<'RSSFeeds'>

type FeedNavigation = {
  item: CatalogueFeed | null
  parsedFeed?: ParsedFeed
  subItems: readonly object[]
  subItem: object | null
  subItemIndex: number
}

export const readFeedNavigation = () => getContentAdapter('Feeds').getNavState() as unknown as FeedNavigation

const writeFeedNavigation = (fields: Partial<FeedNavigation>): void => getContentAdapter('Feeds').setNavState(fields)

type FeedSelection<Entry> = {
  item: CatalogueFeed
  parsedFeed: ParsedFeed
  entry: Entry
  index: number
  entries: readonly Entry[]
}

const storeSelection = <Entry extends object>({
  item,
  parsedFeed,
  entry,
  index,
  entries,
}: FeedSelection<Entry>): void =>
  writeFeedNavigation({ item, parsedFeed, subItem: entry, subItemIndex: index, subItems: entries })

/** `entries` are for the player's queue. */
export function playEpisode(selection: FeedSelection<FeedEpisode>): void {
  storeSelection(selection)
  Navigation.navigate(ScreenNames.Feed_Player)
}

export function openNewsDetails(selection: FeedSelection<NewsItem>): void {
  storeSelection(selection)
  Navigation.push(ScreenNames.News_Details)
}
