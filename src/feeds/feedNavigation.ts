// What the feed pages hand on. The navigation state belongs to all of them, and to the feed that plays in the
// background: so each page keeps its own feed, and writes it there before it opens another page.
import { getContentAdapter } from '../app/items/contentAdapters'
import { Navigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import type { ContentItemOf } from '../schemas/contentItem'
import type { FeedEpisode, NewsItem, ParsedFeed } from './service/feed'

/** A feed as the catalogue has it. */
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

type Opened<Entry> = {
  item: CatalogueFeed
  parsedFeed: ParsedFeed
  entry: Entry
  index: number
  entries: readonly Entry[]
}

const choose = <Entry extends object>({ item, parsedFeed, entry, index, entries }: Opened<Entry>): void =>
  writeFeedNavigation({ item, parsedFeed, subItem: entry, subItemIndex: index, subItems: entries })

/** `entries` as the page shows them: the player goes through that very list. */
export function playEpisode(opened: Opened<FeedEpisode>): void {
  choose(opened)
  Navigation.navigate(ScreenNames.Feed_Player)
}

export function openNewsDetails(opened: Opened<NewsItem>): void {
  choose(opened)
  Navigation.push(ScreenNames.News_Details)
}
