// Buttons that several kinds of details pages share.
import { faBookmark } from '@fortawesome/free-regular-svg-icons/faBookmark'
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faArrowRotateLeft } from '@fortawesome/free-solid-svg-icons/faArrowRotateLeft'
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { faClapperboard } from '@fortawesome/free-solid-svg-icons/faClapperboard'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { faShareNodes } from '@fortawesome/free-solid-svg-icons/faShareNodes'
import { faVolumeHigh } from '@fortawesome/free-solid-svg-icons/faVolumeHigh'
import { faVolumeXmark } from '@fortawesome/free-solid-svg-icons/faVolumeXmark'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { getTranslation } from '../../../base/app/texts/texts'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { resolveTrailerSource, type Streams } from '../../../services/player/addresses/platformStream'
import type { ButtonInputs, DetailsButtonEntry, DetailsButtonHandlers, PlaylistCandidate } from './entry'

type Offered = DetailsButtonEntry | false | undefined
type Fields = Partial<DetailsButtonEntry>

export const offeredButtons = (...entries: Offered[]) => entries.filter((entry): entry is DetailsButtonEntry => !!entry)

export const primaryButton = (
  key: string,
  label: string,
  onPress: () => void,
  fields?: Fields,
): DetailsButtonEntry => ({
  key,
  variant: 'primary',
  label,
  onPress,
  ...fields,
})

export const iconButton = (
  key: string,
  icon: IconDefinition,
  label: string,
  onPress: () => void,
  fields?: Fields,
): DetailsButtonEntry => ({
  key,
  variant: 'icon-secondary',
  icon,
  label,
  accessibilityLabel: getTranslation(label),
  onPress,
  ...fields,
})

export const getBackButton = ({ onPressBack }: DetailsButtonHandlers) =>
  iconButton('back', faArrowLeft, 'back', () => onPressBack?.())

export const getPurchaseButton = ({ onPressPurchase }: DetailsButtonHandlers) =>
  primaryButton('purchase', 'purchase_option', () => onPressPurchase?.())

export const getAccessBadge = (ppvDays: number, ppvTimeDiff: number): DetailsButtonEntry => ({
  key: 'ppv-badge',
  variant: 'ppv-badge',
  label: '',
  ppvDays,
  ppvTimeDiff,
})

export function getReplayButton({ context, handlers }: ButtonInputs, isBegun: boolean, disabled = false): Offered {
  const { onPressReplay } = handlers
  if (!onPressReplay || !(isBegun || context.keepsReplay)) return undefined
  return iconButton('replay', faArrowRotateLeft, 'replay', () => onPressReplay(), { disabled })
}

export const getFavoriteButton = ({ context, favorites }: ButtonInputs): Offered =>
  context.allowFavorites &&
  context.isConnected &&
  iconButton('favorite', favorites.isFavorite ? faHeart : faHeartOutline, 'favorite', favorites.toggleFavorite, {
    isOn: favorites.isFavorite,
  })

export const getWatchlistButton = ({ context, favorites }: ButtonInputs): Offered =>
  context.allowWatchlist &&
  context.isConnected &&
  iconButton('watchlist', favorites.isWatchlist ? faCheck : faPlus, 'watchlist', favorites.toggleWatchlist, {
    isOn: favorites.isWatchlist,
  })

export function getPlaylistButton({ context, handlers }: ButtonInputs, target: PlaylistCandidate): Offered {
  const add = context.allowPlaylists && handlers.onPressAddToPlaylist
  return add && iconButton('playlist', faBookmark, 'add_to_playlist', () => add(target))
}

export function getShareButton(item: DetailsItem, { onPressShare }: DetailsButtonHandlers): Offered {
  if (!isTablet() || !item.share || !onPressShare) return undefined
  return {
    key: 'share',
    variant: 'icon-secondary',
    icon: faShareNodes,
    accessibilityLabel: getTranslation('share_content'),
    onPress: () => onPressShare(),
  }
}

export const trailerUrlOf = (item: DetailsItem) => resolveTrailerSource(item.streams as Streams | undefined)

/** The trailer button, and a button for the audio of trailers that start automatically. */
export function getTrailerButtons(
  item: DetailsItem,
  { handlers, context }: ButtonInputs,
  address?: string,
): DetailsButtonEntry[] {
  const { onPressTrailer } = handlers
  if (!trailerUrlOf(item) || !onPressTrailer || !context.isConnected) return []
  const { isMuted = true, toggleAudio } = context.preview ?? {}
  return offeredButtons(
    iconButton('trailer', faClapperboard, 'trailer', () => onPressTrailer(address ?? item)),
    !isPhone() &&
      context.trailerAutoplay && {
        key: 'trailer-mute',
        variant: 'icon-secondary',
        icon: isMuted ? faVolumeXmark : faVolumeHigh,
        accessibilityLabel: getTranslation(`accessibility_${isMuted ? 'unmute' : 'mute'}_trailer_audio`),
        disabled: !context.preview,
        onPress: () => toggleAudio?.(),
      },
  )
}
