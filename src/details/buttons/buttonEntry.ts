// The buttons of a details page as plain data. Drawing them is a row's business.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import type { AppState } from '../../app/stores/appStore'
import type { DownloadButtonProps } from '../../downloads/DownloadButton'
import type { EpgProgram } from '../../schemas/epg'
import type { DetailsItem } from '../service/detailsItem'

export type DetailsButtonEntry = {
  /** Unique among the buttons of a page. */
  key: string
  variant: 'primary' | 'icon-secondary' | 'ppv-badge' | 'download'
  /** The key of a text. The subtitle and the spoken label are texts already. */
  label?: string
  subtitle?: string
  accessibilityLabel?: string
  icon?: IconDefinition
  /** Of a button that puts the title on a list and takes it off again. */
  isOn?: boolean
  hasPreferredFocus?: boolean
  disabled?: boolean
  showPlayIcon?: boolean
  /** In percent. */
  progress?: number
  focusKey?: string
  /** OK pressed twice on the way to the page doesn't press it. */
  guarded?: boolean
  onPress?: () => void
  /** The days that a paid title can still be watched, and the whole length of that access in decades. */
  ppvDays?: number
  ppvTimeDiff?: number
  /** What the download button is about. It acts by itself. */
  downloadProps?: Pick<
    DownloadButtonProps,
    'mediaCollection' | 'mediaAsset' | 'batchDownload' | 'variant' | 'seasonIndex'
  >
}

export type DetailsButtons = { primary: DetailsButtonEntry[]; secondary: DetailsButtonEntry[] }

export type PlaylistTarget = { type: string; id: string; season?: number | string | null; all?: true; subId?: string }

/** Most buttons are left out where their handler is. */
export type DetailsButtonHandlers = Partial<{
  onPressPlay(item: DetailsItem): void
  onPressContinue(itemOrLessonIndex: DetailsItem | number): void
  onPressPlaySeason(seasonIndex: number, episodeIndex: number): void
  onPressPlayLesson(lessonIndex: number): void
  onPressReplay(): void
  onPressPurchase(): void
  onPressBack(): void
  onPressShare(): void
  onPressAddToPlaylist(target: PlaylistTarget): void
  onPressTrailer(itemOrAddress: DetailsItem | string): void
  onPressPlayCatchupTV(startType: 'start', channel: DetailsItem): void
  onPressPlayRecording(program: EpgProgram | undefined): void
  onPressRecordingDelete(program: EpgProgram | undefined): void
  onPressRemind(isSet: boolean): void
  onPressRecording(isSet: boolean): void
}>

/** What decides on buttons beside the title itself. */
export type DetailsButtonContext = {
  isConnected: boolean
  allowFavorites: boolean
  allowWatchlist: boolean
  allowPlaylists: boolean
  product: AppState['product']
  userId: string
  trailerAutoplay: boolean
  /** The muted trailer behind the page, while it plays. */
  preview?: { isMuted: boolean; toggleAudio(): void }
  /** The title was begun until the viewer took it off the watchlist on this page. */
  keepsReplay?: boolean
  /** The season that the page shows. */
  selectedSeasonIndex?: number
}

type DetailsFavoriteState = {
  isFavorite: boolean
  isWatchlist: boolean
  toggleFavorite(): void
  toggleWatchlist(): void
}

/** What every builder of buttons is given. */
export type ButtonInputs = {
  handlers: DetailsButtonHandlers
  context: DetailsButtonContext
  favorites: DetailsFavoriteState
}
