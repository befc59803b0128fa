import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faRotate } from '@fortawesome/free-solid-svg-icons/faRotate'
import { useCallback } from 'react'
import { getCorrectStoragePrefix, type ImageUrlRequest } from '../../../base/app/items/storagePrefix'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { a11yProps } from '../../../base/app/testId'
import { leaveDetails } from '../../../services/details/leaveDetails'
import type { FeedNews } from '../../../services/feeds/feed'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import type { FeedLayoutProps } from '../DetailsRssStandard'
import { type CatalogueFeed, openNewsDetails } from '../navigation'

export type NewsLayoutProps = FeedLayoutProps<FeedNews>

export function useNewsPage(props: NewsLayoutProps, form: 'landscape' | 'portrait') {
  const { item, feed, styling, onPressRefresh, firstFocus } = props
  const { newsItems } = feed
  const open = useCallback(
    (index: number) => {
      const entry = newsItems[index]
      if (entry) openNewsDetails({ item, parsedFeed: feed, entry, index, entries: newsItems })
    },
    [item, feed, newsItems],
  )
  const { isFavorite, toggleFavorite } = useFavoriteWatchlist(item)
  const allowsFavorites = useIsFeatureEnabled('favorites')
  const button = (name: string) => ({
    ...a11yProps(['rss', 'news', form, name, 'button'], name),
    styling,
    variant: 'icon-secondary',
  })
  const buttons = [
    {
      ...button('back'),
      icon: faArrowLeft,
      // Takes the focus in place of the articles if there are none.
      hasPreferredFocus: firstFocus === 'content' && newsItems.length === 0,
      onPress: leaveDetails,
    },
    ...(allowsFavorites
      ? [
          {
            ...button('favorite'),
            icon: isFavorite ? faHeart : faHeartOutline,
            'aria-pressed': isFavorite,
            onPress: toggleFavorite,
          },
        ]
      : []),
    {
      ...button('refresh'),
      icon: faRotate,
      hasPreferredFocus: firstFocus === 'refresh',
      onPress: onPressRefresh,
    },
  ]
  return { newsItems, open, buttons }
}

type Variant = keyof NonNullable<CatalogueFeed['images']>

/** URL of the first image among `variants` that the operator has set for the feed, or else of `ownImage`. */
export function newsFeedImageUrl(
  { images }: CatalogueFeed,
  variants: readonly Variant[],
  size: Omit<ImageUrlRequest, 'imageUrl'>,
  ownImage?: string,
): string | undefined {
  const imageUrl = variants.map(variant => images?.[variant]).find(Boolean) ?? ownImage
  return imageUrl ? getCorrectStoragePrefix({ imageUrl, contentType: 'Feed', ...size }) : undefined
}
