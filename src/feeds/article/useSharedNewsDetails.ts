// The article that is read, and the others of its feed.
import { useCallback, useEffect, useRef, useState } from 'react'
import { useAppStore } from '../../app/stores/appStore'
import { type DetailsStyling, NO_STYLING } from '../../details/rows/rowProps'
import type { AppDescriptor } from '../../schemas/descriptor'
import { type CatalogueFeed, readFeedNavigation } from '../feedNavigation'
import type { FeedNews, NewsItem } from '../service/feed'
import { loadFeed } from '../service/loadFeed'
import { toFeedSource } from '../useFeed'

/** For what begins anew with each article. A list that was loaded again has others at the same places. */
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
      // An article that its publisher has changed may have another date.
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
    /** The article comes back from a refresh, and the focus to what was pressed for that. */
    isRefreshed,
    select,
    accentColor,
  }
}

/** A failed refresh changes nothing. */
function useRefreshFeed(item: CatalogueFeed | null, take: (feed: FeedNews) => void) {
  const [isLoading, setLoading] = useState(false)
  const closing = useRef<AbortController>(undefined)
  useEffect(() => () => closing.current?.abort(), [])
  async function refreshFeed(): Promise<void> {
    if (!item) return
    closing.current = new AbortController()
    const { signal } = closing.current
    setLoading(true)
    const feed = await loadFeed(toFeedSource(item), { closing: signal }).catch(() => undefined)
    if (signal.aborted) return
    if (feed) take(feed as FeedNews)
    setLoading(false)
  }
  return { isLoading, refreshFeed: () => void refreshFeed() }
}

/** The colour in which the theme shows the focus. */
function accentOf({ theme }: AppDescriptor): string {
  for (const block of Object.values(theme?.focus ?? {})) {
    const { borderColor, backgroundColor } = block?.focus ?? {}
    if (borderColor || backgroundColor) return borderColor || backgroundColor || ''
  }
  return 'white'
}

/** The feed page's own element. */
export function useNewsStyling(): DetailsStyling {
  return useAppStore(({ application }) => {
    const hero = application.screens?.find(screen => screen.type === 'Feed Details')?.hero
    return hero?.find(entry => entry && 'details_rss_standard' in entry)?.details_rss_standard ?? NO_STYLING
  })
}
