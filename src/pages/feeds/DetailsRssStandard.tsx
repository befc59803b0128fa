// The page of a feed, which is shown as a podcast or as news.
import { useEffect, useState } from 'react'
import { isHandheld, isPWA, isTablet, isTV, isWebBased } from '../../base/app/device/platform'
import { getTranslation } from '../../base/app/texts/texts'
import { FocusableLoader, useFocusableLoaderDismiss, useIsLoaderFocused } from '../../kit/components/FocusableLoader'
import { CentredText } from '../../kit/components/texts/CentredText'
import { FocusPressable } from '../../kit/focus/FocusPressable'
import { getCurrentTarget, getLastDirection } from '../../kit/focus/focus'
import { isInMenu } from '../../kit/focus/nodes'
import { ActivityIndicator, View } from '../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import type { FeedNews, FeedPodcast } from '../../services/feeds/feed'
import type { DetailsPresentationProps } from '../details/core/presentation'
import { type DetailsStyling, NO_STYLING } from '../details/rows/rowProps'
import { type CatalogueFeed, readFeedNavigation } from './navigation'
import { NewsLandscape } from './news/NewsLandscape'
import { NewsPortrait } from './news/NewsPortrait'
import { RssPodcastLandscape } from './podcast/RssPodcastLandscape'
import { RssPodcastPortrait } from './podcast/RssPodcastPortrait'
import { useFeed } from './useFeed'

export type FeedLayoutProps<Feed> = {
  item: CatalogueFeed
  feed: Feed
  styling: DetailsStyling
  onPressRefresh: () => void
  /** Which element takes the focus, if any. */
  firstFocus: 'content' | 'refresh' | undefined
}

/** False on phones. */
export const usesLandscapeFeedLayout = (): boolean => isTV() || (isWebBased() && !isPWA()) || isTablet()

export function DetailsRssStandard({ styling }: DetailsPresentationProps) {
  const [item] = useState(() => readFeedNavigation().item)
  return item ? <Feed key={item._id} item={item} styling={styling ?? NO_STYLING} /> : <FeedFailure holdsFocus={false} />
}

function Feed({ item, styling }: Pick<FeedLayoutProps<unknown>, 'item' | 'styling'>) {
  const { loadingState, parsedFeed, refreshFeed, isRefreshed } = useFeed(item)
  const isLoaderFocused = useIsLoaderFocused()
  const [hasPressedRefresh, setPressedRefresh] = useState(false)
  if (loadingState === 'error') return <FeedFailure holdsFocus={isRefreshed} />
  // While the page's own loader is visible, this renders no second one.
  if (!parsedFeed) return isLoaderFocused ? null : <FeedLoading holdsFocus={isRefreshed} />

  // Whether the loaded content takes the focus: an arrow key may have moved the focus while the feed was loading.
  const takesFocus = isLoaderFocused || isRefreshed || (!isTV() && !getLastDirection())
  const layout = {
    item,
    styling,
    onPressRefresh() {
      setPressedRefresh(true)
      refreshFeed()
    },
    firstFocus: hasPressedRefresh ? ('refresh' as const) : takesFocus ? ('content' as const) : undefined,
  }
  if (item.type === 'News') {
    const News = usesLandscapeFeedLayout() ? NewsLandscape : NewsPortrait
    return <News {...layout} feed={parsedFeed as FeedNews} />
  }
  const Podcast = usesLandscapeFeedLayout() ? RssPodcastLandscape : RssPodcastPortrait
  return <Podcast {...layout} feed={parsedFeed as FeedPodcast} />
}

const CENTRED = { flex: 1, alignItems: 'center', justifyContent: 'center' } as const

/** With `holdsFocus`, the spinner can hold the focus for the new content. */
export function FeedLoading({ holdsFocus }: { holdsFocus: boolean }) {
  // The focus stays in the menu, where the viewer may be when the feed loads automatically.
  const focused = getCurrentTarget()
  if (!isHandheld() && holdsFocus && !(focused && isInMenu(focused.element)))
    return <FocusableLoader focusKey="feed-loader" />
  return (
    <View style={CENTRED}>
      <ActivityIndicator color={ON_PAGE_COLOR} />
    </View>
  )
}

/** When the first load fails, `holdsFocus` is false: on a television, the page's own loader keeps the focus. */
function FeedFailure({ holdsFocus }: { holdsFocus: boolean }) {
  useEffect(useFocusableLoaderDismiss(), [])
  return (
    <View testID="feed_failure" style={CENTRED}>
      <FocusPressable
        focusable={holdsFocus}
        focusOptions={{
          isPlaceholder: true,
          hasPreferredFocus: true,
          nextFocusLeft: 'side-menu',
          nextFocusUp: 'top-menu',
        }}
      >
        <CentredText size="text-2xl">{getTranslation('feed_failed')}</CentredText>
      </FocusPressable>
    </View>
  )
}
