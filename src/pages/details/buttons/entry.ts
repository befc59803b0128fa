// The buttons of a details page as plain data.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import type { AppState } from '../../../base/app/stores/appStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import type { DownloadButtonProps } from '../../../elements/downloads/DownloadButton'
import type { DetailsItem } from '../../../services/details/detailsItem'

export type DetailsButtonEntry = {
  /** Unique among the buttons of a page. */
  key: string
  variant: 'primary' | 'icon-secondary' | 'ppv-badge' | 'download'
  /** A text key, while `subtitle` and `accessibilityLabel` are translated texts. */
  label?: string
  subtitle?: string
  accessibilityLabel?: string
  icon?: IconDefinition
  /** For the favourite and watchlist buttons: whether they are switched on. */
  isOn?: boolean
  hasPreferredFocus?: boolean
  disabled?: boolean
  showPlayIcon?: boolean
  /** In percent. */
  progress?: number
  focusKey?: string
  /** Ignores a press of OK right after the focus has moved to the button automatically. */
  guarded?: boolean
  onPress?: () => void
  /** The days that are left to watch a paid title. */
  ppvDays?: number
  /** The length of the whole access in decades: ten or more count as unlimited. */
  ppvTimeDiff?: number
  /** Props of the download button, which handles its own presses. */
  downloadProps?: Pick<
    DownloadButtonProps,
    'mediaCollection' | 'mediaAsset' | 'batchDownload' | 'variant' | 'seasonIndex'
  >
}

export type DetailsButtons = { primary: DetailsButtonEntry[]; secondary: DetailsButtonEntry[] }

export type PlaylistCandidate = {
  type: string
  id: string
  season?: number | string | null
  all?: true
  subId?: string
}

/** Some buttons are hidden if their handler is missing. */
export type DetailsButtonHandlers = Partial<{
  onPressPlay(item: DetailsItem): void
  onPressContinue(itemOrLessonIndex: DetailsItem | number): void
  onPressPlaySeason(seasonIndex: number, episodeIndex: number): void
  onPressPlayLesson(lessonIndex: number): void
  onPressReplay(): void
  onPressPurchase(): void
  onPressBack(): void
  onPressShare(): void
  onPressAddToPlaylist(target: PlaylistCandidate): void
  onPressTrailer(itemOrAddress: DetailsItem | string): void
  onPressPlayCatchupTV(startType: 'start', channel: DetailsItem): void
  onPressPlayRecording(program: EpgProgram | undefined): void
  onPressRecordingDelete(program: EpgProgram | undefined): void
  onPressRemind(isSet: boolean): void
  onPressRecording(isSet: boolean): void
}>

/** Settings and state that influence which buttons are shown. */
export type DetailsButtonContext = {
  isConnected: boolean
  allowFavorites: boolean
  allowWatchlist: boolean
  allowPlaylists: boolean
  product: AppState['product']
  userId: string
  trailerAutoplay: boolean
  /** The trailer behind the page. */
  preview?: { isMuted: boolean; toggleAudio(): void }
  /**
   * Keeps the replay button after the viewer removed the title from the watchlist on this page, which deletes its
   * progress.
   */
  keepsReplay?: boolean
  selectedSeasonIndex?: number
}

type DetailsFavoriteState = {
  isFavorite: boolean
  isWatchlist: boolean
  toggleFavorite(): void
  toggleWatchlist(): void
}

export type ButtonInputs = {
  handlers: DetailsButtonHandlers
  context: DetailsButtonContext
  favorites: DetailsFavoriteState
}
