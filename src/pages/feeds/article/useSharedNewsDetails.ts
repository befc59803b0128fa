// State of an article's page: the open article, and the articles of its feed.
import { useCallback, useEffect, useRef, useState } from 'react'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import type { FeedNews, NewsItem } from '../../../services/feeds/feed'
import { loadFeed } from '../../../services/feeds/loadFeed'
import { type DetailsStyling, NO_STYLING } from '../../details/rows/rowProps'
import { type CatalogueFeed, readFeedNavigation } from '../navigation'
import { toFeedSource } from '../useFeed'

/** React key of an article, whose index can change when the feed is refreshed. */
export const articleKey = ({ title, publishedAt }: NewsItem): string => `${title} ${publishedAt}`

function openedNews() {
  const { item, subItem, subItemIndex, subItems } = readFeedNavigation()
  return {
    feed: item,
    newsItem: subItem as NewsItem | null,
    newsItemIndex: subItemIndex,
    list: subItems as readonly NewsItem[],
  }
}

export function useSharedNewsDetails() {
  const [news, setNews] = useState(openedNews)
  const [isRefreshed, setRefreshed] = useState(false)
  const select = useCallback((newsItem: NewsItem | undefined) => {
    if (!newsItem) return
    setNews(shown => ({ ...shown, newsItem, newsItemIndex: shown.list.indexOf(newsItem) }))
    setRefreshed(false)
  }, [])
  const { isLoading, refreshFeed } = useRefreshFeed(news.feed, feed =>
    setNews(shown => {
      const list = feed.newsItems
      // Finds the article by its title alone, because the publisher may have changed the date with the text.
      return { ...shown, list, newsItemIndex: list.findIndex(({ title }) => title === shown.newsItem?.title) }
    }),
  )
  const accentColor = useAppStore(({ application }) => accentOf(application))
  return {
    ...news,
    isLoading,
    refreshFeed() {
      setRefreshed(true)
      refreshFeed()
    },
    /** Set by a refresh, and reset by the selection of an article. */
    isRefreshed,
    select,
    accentColor,
  }
}

/** After a failed refresh, the page keeps the old articles. */
function useRefreshFeed(item: CatalogueFeed | null, onLoaded: (feed: FeedNews) => void) {
  const [isLoading, setLoading] = useState(false)
  const abortController = useRef<AbortController>(undefined)
  useEffect(() => () => abortController.current?.abort(), [])
  async function refreshFeed(): Promise<void> {
    if (!item) return
    abortController.current = new AbortController()
    const { signal } = abortController.current
    setLoading(true)
    const feed = await loadFeed(toFeedSource(item), { pageSignal: signal }).catch(() => undefined)
    if (signal.aborted) return
    if (feed) onLoaded(feed as FeedNews)
    setLoading(false)
  }
  return { isLoading, refreshFeed: () => void refreshFeed() }
}

/** The theme's colour for the focus. */
function accentOf({ theme }: AppDescriptor): string {
  for (const block of Object.values(theme?.focus ?? {})) {
    const { borderColor, backgroundColor } = block?.focus ?? {}
    if (borderColor || backgroundColor) return borderColor || backgroundColor || ''
  }
  return 'white'
}

/** The styling of the feed page's element, which also applies to the pages of its articles. */
export function useNewsStyling(): DetailsStyling {
  return useAppStore(({ application }) => {
    const hero = application.screens?.find(screen => screen.type === 'Feed Details')?.hero
    return hero?.find(entry => entry && 'details_rss_standard' in entry)?.details_rss_standard ?? NO_STYLING
  })
}
