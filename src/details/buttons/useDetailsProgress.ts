// What the viewer has to do with a title: paid for it, marked it, begun it.
import { useMemo } from 'react'
import { useProfileStore } from '../../app/stores/profileStore'
import { payperviewStatus } from '../../commerce/service/entitlements'
import { isPpvGated } from '../../commerce/service/pricing'
import { remainingAccess } from '../../commerce/service/remainingAccess'
import { latestProgress } from '../../content/playback/watchingEntries'
import { resumePosition } from '../../player/service/titles/titleProgress'
import { useFavoriteWatchlist } from '../../profiles/service/lists/useFavoriteWatchlist'
import type { WatchingEntry } from '../../schemas/watchings'
import type { DetailsItem } from '../service/detailsItem'

export type DetailsProgressState = {
  /** The title is sold. */
  isPayPerViewEnabled: boolean
  /** The account has a running rental or a purchase of it. */
  isPayPerView: boolean
  remainingPayPerViewDays: number
  /** The whole length of that access, in decades. */
  timeDifference: number
  /** The same of a programme's channel. */
  channelPpvEnabled: boolean
  channelPpv: boolean
  channelRemainingDays: number
  /** `timeDifference` once more: the item of a programme's page is its channel. */
  channelTimeDiff: number
  isFavorite: boolean
  watchlist: WatchingEntry | undefined
  isWatchlist: boolean
  /** The player would go on where the viewer has stopped. */
  hasProgress: boolean
}

export function usePayPerViewAccess(item: DetailsItem | undefined, type: string) {
  const start = useProfileStore(() => (item ? payperviewStatus(type, item._id).timePayPerViewStart : 0))
  const end = useProfileStore(() => (item ? payperviewStatus(type, item._id).timePayPerViewEnd : 0))
  const isSold = item !== undefined && isPpvGated(item)
  return useMemo(() => ({ isSold, isPaid: end > 0, ...remainingAccess(start, end) }), [isSold, start, end])
}

export function useDetailsProgress(item: DetailsItem, type: string, channel?: DetailsItem): DetailsProgressState {
  const own = usePayPerViewAccess(item, type)
  const ofChannel = usePayPerViewAccess(channel, type)
  const { isFavorite, watchlistEntry } = useFavoriteWatchlist(item)
  return useMemo(
    () => ({
      isPayPerViewEnabled: own.isSold,
      isPayPerView: own.isPaid,
      remainingPayPerViewDays: own.days,
      timeDifference: own.decades,
      channelPpvEnabled: ofChannel.isSold,
      channelPpv: ofChannel.isPaid,
      channelRemainingDays: ofChannel.days,
      channelTimeDiff: own.decades,
      isFavorite,
      watchlist: watchlistEntry,
      isWatchlist: watchlistEntry !== undefined,
      hasProgress: resumePosition(latestProgress(watchlistEntry)) > 0,
    }),
    [own, ofChannel, isFavorite, watchlistEntry],
  )
}
