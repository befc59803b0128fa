// Gathers what decides on a page's buttons.
import { useMemo } from 'react'
import { useMinuteClock } from '../../app/clocks/minuteClock'
import { useAllows } from '../../app/operator/allows'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { useAppStore } from '../../app/stores/appStore'
import { useAuthStore } from '../../app/stores/authStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { useNetworkContext } from '../../content/connection/network'
import { manageFavorite } from '../../profiles/service/lists/favorites'
import { getRecordingTimeStatus } from '../../profiles/service/lists/recordings'
import { useFavoriteWatchlist } from '../../profiles/service/lists/useFavoriteWatchlist'
import { manageWatching } from '../../profiles/service/lists/watchings'
import { useTrailerConfig } from '../core/trailerConfig'
import { usePageEpisode } from '../service/pageEpisode'
import { hasProgramEntry } from '../service/programEntries'
import { useIsUprightTablet } from '../trailer/TrailerProvider'
import type { DetailsButtonContext, DetailsButtonHandlers } from './buttonEntry'
import { type ButtonSubject, detailsButtons } from './detailsButtons'

/**
 * The caller supplies the preview and the selected season; the hook collects the permissions,
 * product, user and connection itself.
 */
export type DetailsButtonsRequest = ButtonSubject &
  Pick<DetailsButtonContext, 'preview' | 'selectedSeasonIndex'> & { handlers: DetailsButtonHandlers }

/**
 * Turns the request and the current state of several stores into the two lists of buttons. The
 * hooks run first and in a fixed order; the lists are then built in one memo, so they keep their
 * identity until one of its dependencies changes.
 */
export function useDetailsButtons(request: DetailsButtonsRequest) {
  const { item, type, channel, progress, handlers, preview, selectedSeasonIndex } = request
  const allowFavorites = useAllows('favorites')
  const allowWatchlist = useAllows('watchlist')
  const allowPlaylists = useAllows('playlists')
  const product = useAppStore(state => state.product)
  const userId = useAuthStore(state => state.userId)
  const { connected: isConnected } = useNetworkContext()
  const { autoplay } = useTrailerConfig()
  // Where no trailer ever plays behind the page, there is no sound to turn on.
  const isUpright = useIsUprightTablet()
  // The call of the flags' hook has to stay leftmost. Behind `autoplay &&` it would be skipped in
  // some renders, and React needs the same hooks in each one.
  const trailerAutoplay = useStickyPerfFlags().detailTrailerAutoplay && autoplay && !isUpright
  // Reminders and recordings are looked up by the programme's `i`, even where favourites and the
  // watchlist below are about its channel. An item without a programme passes undefined here.
  const isReminded = useProfileStore(({ currentProfile }) => hasProgramEntry(currentProfile.reminders, item.program?.i))
  const isRecorded = useProfileStore(({ currentProfile }) =>
    hasProgramEntry(currentProfile.recordings, item.program?.i),
  )
  // The status is worked out inside the clock's selector, so the memo below depends on the status
  // and not on the time itself.
  const time = useMinuteClock(now => getRecordingTimeStatus(item.program, now))

  // This object is a dependency of the last memo. Built anew in each render, it would have the
  // buttons rebuilt each time, and so would a `preview` or `handlers` that the caller doesn't keep
  // stable.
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
      selectedSeasonIndex,
    ],
  )

  // A programme's page marks its channel, an episode's page its show.
  const podcast = usePageEpisode()?.show
  // The show goes before the channel, and the channel before the item. Both toggles below act on
  // this same choice, so the state shown and the thing changed can't drift apart.
  const listed = podcast ?? channel ?? item
  const { isFavorite, watchlistEntry } = useFavoriteWatchlist(listed)

  return useMemo(() => {
    // Being on the watchlist means having an entry there, whatever progress that entry holds.
    const isWatchlist = watchlistEntry !== undefined
    const favorites = {
      isFavorite,
      isWatchlist,
      toggleFavorite: () => void manageFavorite({ item: listed }),
      // `isWatching` is handed the present state, not the wanted one. The closure stays right
      // because `watchlistEntry` is among the memo's dependencies.
      toggleWatchlist: () => void manageWatching({ data: listed, isWatching: isWatchlist }),
    }
    // Undefined on pages other than a podcast episode's. The entry is the show's own, since
    // `listed` is the show whenever `podcast` is set.
    const show = podcast && { _id: podcast._id, watching: watchlistEntry }
    const facts = { isReminded, isRecorded, time, show }
    const buttons = detailsButtons({ type, item, channel, progress }, facts, { handlers, context, favorites })
    return { primaryButtons: buttons.primary, secondaryButtons: buttons.secondary }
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
    listed,
    isFavorite,
    watchlistEntry,
  ])
}
