// The buttons of a film, a short, a course and a series.
import { isTV } from '../../../base/app/device/platform'
import { displayItemNumber } from '../../../base/app/items/itemNumbers'
import { getTranslation } from '../../../base/app/texts/texts'
import { continueWatchingCourse, continueWatchingEpisode } from '../../../services/content/playback/continueWatching'
import { childList } from '../../../services/content/playback/watchingEntries'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { delistedDownloads, hasAnyDownloadableEpisode } from '../../../services/downloads/availability'
import { isCached } from '../../../services/downloads/cachedItems'
import { watchedPercentage } from '../../../services/profiles/lists/watchings'
import type { ButtonInputs, DetailsButtonEntry, DetailsButtons, PlaylistCandidate } from './entry'
import {
  getAccessBadge,
  getBackButton,
  getFavoriteButton,
  getPlaylistButton,
  getPurchaseButton,
  getReplayButton,
  getShareButton,
  getTrailerButtons,
  getWatchlistButton,
  offeredButtons,
  primaryButton,
} from './sharedButtons'
import type { DetailsProgressState } from './useDetailsProgress'

const mustBuy = (progress: DetailsProgressState) => progress.isPayPerViewEnabled && !progress.isPayPerView
const isPaidFor = (progress: DetailsProgressState) => progress.isPayPerViewEnabled && progress.isPayPerView

const isUnplayable = (id: string | undefined, { context }: ButtonInputs) => !context.isConnected && !isCached(id ?? '')

/**
 * The play button and the remaining time of a paid title, or the purchase button in their place. Without a connection,
 * neither the time nor the purchase button is included.
 */
function primaryButtons(play: DetailsButtonEntry | undefined, progress: DetailsProgressState, inputs: ButtonInputs) {
  const { isConnected } = inputs.context
  if (mustBuy(progress)) return offeredButtons(isConnected && getPurchaseButton(inputs.handlers))
  const { remainingPayPerViewDays, timeDifference } = progress
  return offeredButtons(
    play,
    isConnected && isPaidFor(progress) && getAccessBadge(remainingPayPerViewDays, timeDifference),
  )
}

/** Nothing on a television, which has no downloads. */
const getDownloadButton = (downloadProps: DetailsButtonEntry['downloadProps']): DetailsButtonEntry | false =>
  !isTV() && { key: 'download', variant: 'download', label: '', downloadProps }

const listButtons = (item: DetailsItem, inputs: ButtonInputs, target: Omit<PlaylistCandidate, 'id'>) => [
  getFavoriteButton(inputs),
  getWatchlistButton(inputs),
  getPlaylistButton(inputs, { ...target, id: item._id }),
  getShareButton(item, inputs.handlers),
]

export function getMovieButtons(
  item: DetailsItem,
  progress: DetailsProgressState,
  inputs: ButtonInputs,
): DetailsButtons {
  const { handlers } = inputs
  const disabled = isUnplayable(item._id, inputs)
  const play = progress.hasProgress
    ? primaryButton('continue', 'continue', () => handlers.onPressContinue?.(item), { disabled })
    : primaryButton('play', 'play_movie', () => handlers.onPressPlay?.(item), { disabled })
  return {
    primary: primaryButtons(play, progress, inputs),
    secondary: offeredButtons(
      getBackButton(handlers),
      !mustBuy(progress) && getReplayButton(inputs, progress.hasProgress, disabled),
      ...getTrailerButtons(item, inputs),
      ...listButtons(item, inputs, { type: item._contentType }),
      getDownloadButton({ mediaCollection: item, mediaAsset: item }),
    ),
  }
}

export function getShortButtons(
  item: DetailsItem,
  progress: DetailsProgressState,
  inputs: ButtonInputs,
): DetailsButtons {
  const { handlers } = inputs
  const play = progress.hasProgress
    ? primaryButton('continue', 'continue', () => handlers.onPressContinue?.(item))
    : primaryButton('play', 'play_short', () => handlers.onPressPlay?.(item), { showPlayIcon: true })
  return {
    primary: primaryButtons(play, progress, inputs),
    secondary: offeredButtons(
      getBackButton(handlers),
      getReplayButton(inputs, progress.hasProgress || isPaidFor(progress)),
      ...listButtons(item, inputs, { type: 'Shorts' }),
      getDownloadButton({ mediaCollection: item, mediaAsset: item }),
    ),
  }
}

/** The play button starts the lesson to continue with, or else the first one. */
export function getCourseButtons(
  item: DetailsItem,
  progress: DetailsProgressState,
  inputs: ButtonInputs,
): DetailsButtons {
  const { handlers } = inputs
  const watched = childList(progress.watchlist)
  const { lessonIndex: index, lesson: toContinue } = continueWatchingCourse(item, watched)
  const lesson = item.lessons?.[index]
  const disabled = isUnplayable(lesson?._id, inputs)
  const fields = { subtitle: `${getTranslation('lesson')} ${index + 1}`, disabled }
  const play = toContinue
    ? primaryButton('continue', 'continue', () => handlers.onPressContinue?.(index), fields)
    : handlers.onPressPlayLesson &&
      primaryButton('play', 'play_course', () => handlers.onPressPlayLesson?.(index), fields)
  return {
    primary: primaryButtons(lesson && play, progress, inputs),
    secondary: offeredButtons(
      getBackButton(handlers),
      getReplayButton(inputs, toContinue !== undefined || isPaidFor(progress), disabled),
      ...listButtons(item, inputs, { type: 'Courses', all: true }),
      getDownloadButton({ mediaCollection: item, batchDownload: true, variant: 'detailsButtonRow' }),
    ),
  }
}

export function getSeasonsButtons(
  item: DetailsItem,
  progress: DetailsProgressState,
  inputs: ButtonInputs,
): DetailsButtons {
  const { handlers, context } = inputs
  const {
    seasonIndex,
    episodeIndex,
    episode: toContinue,
  } = continueWatchingEpisode(item, childList(progress.watchlist))
  const season = item.seasons?.[seasonIndex]
  const { selectedSeasonIndex: shownSeason = seasonIndex } = context
  const episode = season?.episodes?.[episodeIndex]
  const disabled = isUnplayable(episode?._id, inputs)
  const subtitle = [
    getTranslation('season'),
    displayItemNumber(season?.number, seasonIndex),
    getTranslation('episode'),
    displayItemNumber(episode?.number, episodeIndex),
  ].join(' ')
  const percent = watchedPercentage(toContinue)
  // Without an episode there is no play button: an announced series may have seasons without episodes.
  const play =
    episode &&
    handlers.onPressPlaySeason &&
    primaryButton(
      'play',
      toContinue ? 'continue' : 'play',
      () => handlers.onPressPlaySeason?.(seasonIndex, episodeIndex),
      {
        subtitle,
        disabled,
        progress: percent > 0 ? percent : undefined,
      },
    )
  return {
    // A series without a season isn't offered for sale.
    primary: !season && mustBuy(progress) ? [] : primaryButtons(play, progress, inputs),
    secondary: offeredButtons(
      getBackButton(handlers),
      ...getTrailerButtons(item, inputs),
      getReplayButton(inputs, progress.hasProgress || isPaidFor(progress), disabled),
      ...listButtons(item, inputs, { type: 'Series', season: item.seasons?.[shownSeason]?.number }),
      (hasAnyDownloadableEpisode(item.seasons) || delistedDownloads(item).length > 0) &&
        getDownloadButton({
          mediaCollection: item,
          batchDownload: true,
          variant: 'seasonPicker',
          seasonIndex: shownSeason,
        }),
    ),
  }
}
