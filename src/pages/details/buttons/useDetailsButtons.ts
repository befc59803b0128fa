// Collects the settings, profile data and connection state that decide on the buttons of a details page.
import { useState } from 'react'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { useNetworkContext } from '../../../services/content/connection/network'
import { usePageEpisode } from '../../../services/details/pageEpisode'
import { hasProgramEntry } from '../../../services/details/programEntries'
import { manageFavorite } from '../../../services/profiles/lists/favorites'
import { getRecordingTimeStatus } from '../../../services/profiles/lists/recordings'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import { manageWatching } from '../../../services/profiles/lists/watchings'
import { useTrailerConfig } from '../core/trailerConfig'
import { useIsPortraitTablet } from '../trailer/TrailerProvider'
import { type ButtonSubject, detailsButtons } from './detailsButtons'
import type { DetailsButtonContext, DetailsButtonHandlers } from './entry'

export type DetailsButtonsRequest = ButtonSubject &
  Pick<DetailsButtonContext, 'preview' | 'selectedSeasonIndex'> & { handlers: DetailsButtonHandlers }

export function useDetailsButtons(request: DetailsButtonsRequest) {
  const { item, type, channel, progress, handlers, preview, selectedSeasonIndex } = request
  const allowFavorites = useIsFeatureEnabled('favorites')
  const allowWatchlist = useIsFeatureEnabled('watchlist')
  const allowPlaylists = useIsFeatureEnabled('playlists')
  const product = useAppStore(state => state.product)
  const userId = useAuthStore(state => state.userId)
  const { connected: isConnected } = useNetworkContext()
  const { autoplay } = useTrailerConfig()
  // A tablet in portrait plays no trailer behind the page.
  const isPortraitTablet = useIsPortraitTablet()
  const trailerAutoplay = useStickyPerfFlags().detailTrailerAutoplay && autoplay && !isPortraitTablet
  const isReminded = useProfileStore(({ currentProfile }) => hasProgramEntry(currentProfile.reminders, item.program?.i))
  const isRecorded = useProfileStore(({ currentProfile }) =>
    hasProgramEntry(currentProfile.recordings, item.program?.i),
  )
  const time = useMinuteClock(now => getRecordingTimeStatus(item.program, now))

  // Removing a begun title from the watchlist deletes its progress. The replay button stays nonetheless, so that the
  // next press doesn't hit another button.
  const [removedTitle, setRemovedTitle] = useState<{ id: string; label: string }>()
  const previousLabel = removedTitle?.id === item._id ? removedTitle.label : undefined
  const keepsReplay = previousLabel !== undefined

  const context = useMemo(
    () => ({
      allowFavorites,
      allowWatchlist,
      allowPlaylists,
      isConnected,
      product,
      userId,
      trailerAutoplay,
      preview,
      keepsReplay,
      selectedSeasonIndex,
    }),
    [
      allowFavorites,
      allowWatchlist,
      allowPlaylists,
      isConnected,
      product,
      userId,
      trailerAutoplay,
      preview,
      keepsReplay,
      selectedSeasonIndex,
    ],
  )

  // Favourite and watchlist belong to the channel of a programme, and to the show of a podcast episode.
  const podcast = usePageEpisode()?.show
  const listedItem = podcast ?? channel ?? item
  const { isFavorite, watchlistEntry } = useFavoriteWatchlist(listedItem)

  const { primary, secondary } = useMemo(() => {
    const isWatchlist = watchlistEntry !== undefined
    const favorites = {
      isFavorite,
      isWatchlist,
      toggleFavorite: () => void manageFavorite({ item: listedItem }),
      toggleWatchlist() {
        if (!context.keepsReplay && buttons.secondary.some(({ key }) => key === 'replay')) {
          const { label, subtitle } = buttons.primary[0] ?? {}
          setRemovedTitle({ id: item._id, label: [getTranslation(label), subtitle].filter(Boolean).join(' ') })
        }
        void manageWatching({ data: listedItem, isWatching: isWatchlist })
      },
    }
    const show = podcast && { _id: podcast._id, watching: watchlistEntry }
    const facts = { isReminded, isRecorded, time, show }
    const buttons = detailsButtons({ type, item, channel, progress }, facts, { handlers, context, favorites })
    return buttons
  }, [
    type,
    item,
    channel,
    progress,
    handlers,
    context,
    isReminded,
    isRecorded,
    time,
    podcast,
    listedItem,
    isFavorite,
    watchlistEntry,
  ])
  return { primaryButtons: primary, secondaryButtons: secondary, previousLabel }
}
