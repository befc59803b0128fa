import { useMemo } from 'react'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { payperviewStatus } from '../../../services/commerce/entitlements'
import { isPpvGated } from '../../../services/commerce/pricing'
import { remainingAccess } from '../../../services/commerce/remainingAccess'
import { latestProgress } from '../../../services/content/playback/watchingEntries'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { resumePosition } from '../../../services/player/titles/titleProgress'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'

/** The viewer's state for a title: purchase, favourite, watchlist and progress. */
export type DetailsProgressState = {
  /** The title is for sale. */
  isPayPerViewEnabled: boolean
  /** The account has bought the title, or has an active rental. */
  isPayPerView: boolean
  remainingPayPerViewDays: number
  /** The length of the whole access in decades: ten or more count as unlimited. */
  timeDifference: number
  /** A programme's channel is for sale. */
  channelPpvEnabled: boolean
  /** The account has access to that channel through a purchase or a rental. */
  channelPpv: boolean
  channelRemainingDays: number
  /** Equal to `timeDifference`, because the item of a programme's page is its channel. */
  channelTimeDiff: number
  isFavorite: boolean
  watchlist: WatchingEntry | undefined
  isWatchlist: boolean
  /** The latest saved position is one at which the player resumes. */
  hasProgress: boolean
}

export function usePayPerViewAccess(item: DetailsItem | undefined, type: string) {
  const start = useProfileStore(() => (item ? payperviewStatus(type, item._id).timePayPerViewStart : 0))
  const end = useProfileStore(() => (item ? payperviewStatus(type, item._id).timePayPerViewEnd : 0))
  const isSold = item !== undefined && isPpvGated(item)
  return useMemo(() => ({ isSold, isPaid: end > 0, ...remainingAccess(start, end) }), [isSold, start, end])
}

export function useDetailsProgress(item: DetailsItem, type: string, channel?: DetailsItem): DetailsProgressState {
  const access = usePayPerViewAccess(item, type)
  const channelAccess = usePayPerViewAccess(channel, type)
  const { isFavorite, watchlistEntry } = useFavoriteWatchlist(item)
  return useMemo(
    () => ({
      isPayPerViewEnabled: access.isSold,
      isPayPerView: access.isPaid,
      remainingPayPerViewDays: access.days,
      timeDifference: access.decades,
      channelPpvEnabled: channelAccess.isSold,
      channelPpv: channelAccess.isPaid,
      channelRemainingDays: channelAccess.days,
      channelTimeDiff: access.decades,
      isFavorite,
      watchlist: watchlistEntry,
      isWatchlist: watchlistEntry !== undefined,
      hasProgress: resumePosition(latestProgress(watchlistEntry)) > 0,
    }),
    [access, channelAccess, isFavorite, watchlistEntry],
  )
}
