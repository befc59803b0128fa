// State of a feed's podcast page: its episodes after search and sorting, and its buttons.
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faRotate } from '@fortawesome/free-solid-svg-icons/faRotate'
import { useCallback, useMemo, useState } from 'react'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { getTranslation } from '../../../base/app/texts/texts'
import { leaveDetails } from '../../../services/details/leaveDetails'
import type { FeedPodcast } from '../../../services/feeds/feed'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import {
  attachResumeProgress,
  resumeProgressById,
  useAudioItemList,
  type WithResume,
} from '../../audio/collections/list/audioList'
import type { CollectionCell } from '../../audio/collections/page/LandscapeCollection'
import { canShowCollectionPlay } from '../../audio/collections/play/collectionPlay'
import { AudioListTile } from '../../audio/collections/rows/AudioListTile'
import type { FeedLayoutProps } from '../DetailsRssStandard'
import { timeSinceUpdate } from '../dates'
import { playEpisode } from '../navigation'
import { type FeedAudioListItem, toAudioListItems } from './toAudioListItems'

export type PodcastLayoutProps = FeedLayoutProps<FeedPodcast>
type Row = WithResume<FeedAudioListItem>

/**
 * Rows are built in a chain: episodes become audio list items, search and sorting pick and order
 * them, then resume progress is attached. Both layouts take `buttons`, `header` and `actions` from
 * the result and spread the rest into their list.
 */
export function usePodcastPage({ item, feed, styling, onPressRefresh, firstFocus }: PodcastLayoutProps) {
  // The assertion relies on the 'Feeds' adapter having an `audioDetail` config; reading
  // `sortModes` below would throw without one.
  const config = getContentAdapter('Feeds').uiConfig.audioDetail!
  const [query, setQuery] = useState('')
  // The first configured mode is the initial order.
  const [sort, setSort] = useState(config.sortModes[0])
  // Depends on the feed alone, so typing a query doesn't convert the episodes again.
  const items = useMemo(() => toAudioListItems(feed.episodes), [feed])
  const { searchFields, sortField } = config
  const foundItems = useAudioItemList(items, { query, searchFields, sortField, sort })
  const { watchlistEntry, isFavorite, toggleFavorite } = useFavoriteWatchlist(item)
  // Kept apart from the search step, so new progress in the watchlist entry only rebuilds the
  // rows.
  const rows: Row[] = useMemo(
    () => attachResumeProgress(foundItems, resumeProgressById(watchlistEntry)),
    [foundItems, watchlistEntry],
  )
  // The rows are copied before `reverse()`, which works in place and would otherwise reorder the
  // memoized array that the list is showing.
  const play = useCallback(
    (entry: Row) => {
      // `buildFeedQueue` expects the newest episode first.
      const entries = sort === 'date-asc' ? [...rows].reverse() : rows
      // `indexOf` compares by reference, so `entry` has to be an object from the current `rows`; a
      // copy would give -1. With rows A, B, C sorted oldest first, `entries` is C, B, A, and
      // playing A passes index 2. Since `entries` comes from `rows`, an active search also narrows
      // what is passed on.
      playEpisode({ item, parsedFeed: feed, entry, index: entries.indexOf(entry), entries })
    },
    [item, feed, rows, sort],
  )
  // The cell's `item` is renamed to `row` because `item` already names the feed here, which goes
  // to the tile as `collection`.
  const renderRow = useCallback(
    ({ item: row, index, initialFocusToken }: CollectionCell<Row>) => (
      <AudioListTile
        item={row}
        unitId={row.entryId}
        index={index}
        initialFocusToken={initialFocusToken}
        styling={styling}
        config={config}
        progress={row.__resumeProgress}
        type="Feeds"
        collection={item}
        onPlay={play}
      />
    ),
    [styling, config, item, play],
  )
  // Undefined when there are no episodes or the search finds none.
  const [first] = rows
  const allowsFavorites = useIsFeatureEnabled('favorites')
  const button = { styling, buttonKey: 'button_5th', variant: 'icon-secondary' } as const
  return {
    rows,
    query,
    renderRow,
    header: { query, sort, config, styling, onChangeQuery: setQuery, onChangeSort: setSort },
    actions: {
      styling,
      showPlay: canShowCollectionPlay(config.collectionActions, feed.episodes.length),
      showShuffle: false,
      shuffleActive: false,
      // Plays the first row as currently searched and sorted. `showPlay` counts all episodes of
      // the feed, so the button can be visible while no row matches; a press then does nothing.
      onPlay: () => first && play(first),
      onShuffle: () => {},
    },
    buttons: {
      back: { ...button, icon: faArrowLeft, onPress: leaveDetails },
      favorite: allowsFavorites && {
        ...button,
        icon: isFavorite ? faHeart : faHeartOutline,
        'aria-pressed': isFavorite,
        onPress: toggleFavorite,
      },
      refresh: { ...button, icon: faRotate, hasPreferredFocus: firstFocus === 'refresh', onPress: onPressRefresh },
    },
  }
}

/** The number of episodes, the author, and when the feed was last updated. */
export function podcastFacts(feed: FeedPodcast, hasUpdatedLabel: boolean): string[] {
  const updatedAgo = timeSinceUpdate(feed)
  // The landscape page asks for the 'updated' label, while the portrait page leaves it out to save
  // width.
  const updated = updatedAgo && (hasUpdatedLabel ? `${getTranslation('updated')} ${updatedAgo}` : updatedAgo)
  // The filter drops a missing author or update time, so callers can join the facts without empty
  // gaps. The episode count remains even at zero.
  return [`${feed.episodes.length} ${getTranslation('episodes')}`, feed.author, updated].filter(Boolean)
}

/** URL of the operator's image for the feed, or else of the feed's own image. */
export const podcastCoverUrl = ({ item, feed }: PodcastLayoutProps, size: object): string | undefined => {
  // With neither image there is no URL to build, and callers must handle the missing value.
  const imageUrl = item.images?.square || feed.image
  return imageUrl && getCorrectStoragePrefix({ imageUrl, contentType: 'Feed', ...size })
}
