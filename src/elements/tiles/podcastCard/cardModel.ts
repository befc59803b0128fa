import dayjs from 'dayjs'
import { formatDuration } from '../../../base/app/items/duration'
import { findTranslation } from '../../../base/app/items/itemNames'
import { pickImage } from '../../../base/app/items/pickImage'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { LatestEntry } from '../../../base/schemas/latest'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { getEpisodeResumeProgress } from '../../../services/content/adapters/audio/podcastEpisode'
import { resolveTrailerSource } from '../../../services/player/addresses/platformStream'
import { watchingStatus } from '../../../services/profiles/lists/watchings'
import type { TileItem } from '../props'

type CardEpisode = {
  _id: string
  title: string
  /** Release date and duration. */
  meta: string
  description: string
  /** At most 1; missing if there is no position from which to resume. */
  progressFraction?: number
  trailerUrl?: string
}

export type InteractiveCardModel = {
  show: TileItem
  showLogoUrl: string
  posterUrl: string
  /** Whether `posterUrl` isn't an image of the episode. */
  posterIsFallback: boolean
  /** Missing while the podcast's newest episode isn't known. */
  episode?: CardEpisode
}

/** A date format with day and month, in the order of the viewer's language. */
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
  const [showImages, episodeImages] = [show.images ?? {}, latest?.images ?? {}]
  const episodePoster = pickImage(episodeImages.widescreen, episodeImages.square, episodeImages.poster)
  return {
    show,
    showLogoUrl: pickImage(
      showImages.logo,
      showImages.square,
      showImages.poster,
      showImages.tile,
      showImages.widescreen,
      showImages.background,
    ),
    posterUrl: pickImage(episodePoster, showImages.widescreen, showImages.square, showImages.poster),
    posterIsFallback: episodePoster === '',
    episode: latest && episodeOf(latest, watching),
  }
}

function episodeOf(latest: LatestEntry, watching: WatchingEntry | undefined): CardEpisode {
  const progress = getEpisodeResumeProgress(watching, latest._id)
  const translations = latest.translations?.map(({ name, description }) => ({ l: name, t: description }))
  return {
    _id: latest._id ?? '',
    title: latest.name ?? '',
    meta: buildCardMeta(latest.releaseDate, latest.duration),
    description: findTranslation(translations)?.trim() ?? '',
    progressFraction: progress && Math.min(1, progress.position / progress.duration),
    trailerUrl: resolveTrailerSource(latest),
  }
}

export function useInteractiveCard(show: TileItem): InteractiveCardModel {
  const latest = useContentStore(state => state.podcastLatest.get(show._id))
  // Without this feature, no playback positions of podcasts are saved.
  const showsProgress = useIsFeatureEnabled('watchlist')
  const watching = useProfileStore(() =>
    showsProgress ? watchingStatus({ _id: show._id, _contentType: 'Podcasts' }) : undefined,
  )
  return useMemo(() => buildCardModel(show, latest, watching), [show, latest, watching])
}
