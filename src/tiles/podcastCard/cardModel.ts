// What a podcast's card says: it presents the show through its newest episode.
import dayjs from 'dayjs'
import { formatDuration } from '../../app/items/duration'
import { findTranslation } from '../../app/items/itemNames'
import { pickImage } from '../../app/items/pickImage'
import { useMemo } from '../../app/layout/layoutMemo'
import { useIsFeatureEnabled } from '../../app/operator/features'
import { useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { getEpisodeResumeProgress } from '../../content/adapters/audio/podcastEpisode'
import { resolveTrailerSource } from '../../player/service/addresses/platformStream'
import { watchingStatus } from '../../profiles/service/lists/watchings'
import type { LatestEntry } from '../../schemas/latest'
import type { WatchingEntry } from '../../schemas/watchings'
import type { TileItem } from '../tileProps'

type CardEpisode = {
  _id: string
  title: string
  /** Its day and its length. */
  meta: string
  description: string
  /** Above 0 and at most 1, once it was begun. */
  progressFraction?: number
  trailerUrl?: string
}

export type InteractiveCardModel = {
  show: TileItem
  showLogoUrl: string
  posterUrl: string
  /** The poster is the show's, and so is blurred. */
  posterIsFallback: boolean
  /** Missing until the newest episodes are known. */
  episode?: CardEpisode
}

/** Day and month of the long date, in the order and with the words of the viewer's language. */
function dayPattern(): string {
  const date = dayjs.Ls[dayjs.locale()]?.formats?.LL ?? ''
  return (/D.*M+|M+.*D[^\s,]*/.exec(date)?.[0] ?? 'MMM D').replace('MMMM', 'MMM')
}

export function buildCardMeta(releaseDate: LatestEntry['releaseDate'] | null, duration?: string | number): string {
  const day = typeof releaseDate === 'number' && releaseDate > 0 ? dayjs.unix(releaseDate) : undefined
  return [day?.isValid() && day.format(dayPattern()), formatDuration(duration ?? '', 'hh:mm')]
    .filter(Boolean)
    .join(' · ')
}

export function buildCardModel(show: TileItem, latest?: LatestEntry, watching?: WatchingEntry): InteractiveCardModel {
  const [its, own] = [show.images ?? {}, latest?.images ?? {}]
  const ownPoster = pickImage(own.widescreen, own.square, own.poster)
  return {
    show,
    showLogoUrl: pickImage(its.logo, its.square, its.poster, its.tile, its.widescreen, its.background),
    posterUrl: pickImage(ownPoster, its.widescreen, its.square, its.poster),
    posterIsFallback: ownPoster === '',
    episode: latest && episodeOf(latest, watching),
  }
}

function episodeOf(latest: LatestEntry, watching: WatchingEntry | undefined): CardEpisode {
  const heard = getEpisodeResumeProgress(watching, latest._id)
  const translations = latest.translations?.map(({ name, description }) => ({ l: name, t: description }))
  return {
    _id: latest._id ?? '',
    title: latest.name ?? '',
    meta: buildCardMeta(latest.releaseDate, latest.duration),
    description: findTranslation(translations)?.trim() ?? '',
    progressFraction: heard && Math.min(1, heard.position / heard.duration),
    trailerUrl: resolveTrailerSource(latest),
  }
}

export function useInteractiveCard(show: TileItem): InteractiveCardModel {
  const latest = useContentStore(state => state.podcastLatest.get(show._id))
  // What was heard stands in the watchlist, and only there.
  const showsProgress = useIsFeatureEnabled('watchlist')
  const watching = useProfileStore(() =>
    showsProgress ? watchingStatus({ _id: show._id, _contentType: 'Podcasts' }) : undefined,
  )
  return useMemo(() => buildCardModel(show, latest, watching), [show, latest, watching])
}
