import { faHeart as faOutlinedHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import type { ComponentProps } from 'react'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { PWARound } from '../../../kit/components/buttons/PWARound'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { manageFavorite } from '../../../services/profiles/lists/favorites'
import { useIsFavorite } from '../../../services/profiles/lists/useFavoriteWatchlist'

type Props = ComponentProps<typeof RoundPlayerButton> & {
  item: ContentItem
  /** Gives the button the look for a phone's browser. */
  isPwaStyle?: boolean
}

/** For a unit, `item` is its collection. */
export function FavoriteButton({ item, isPwaStyle, ...button }: Props) {
  const isFavorite = useIsFavorite(item)
  const buttonProps = {
    ...button,
    icon: isFavorite ? faHeart : faOutlinedHeart,
    text: 'favorite',
    'aria-pressed': isFavorite,
    onPress: () => manageFavorite({ item }),
  }
  return isPwaStyle ? <PWARound {...buttonProps} context="player" /> : <RoundPlayerButton {...buttonProps} noMargin />
}
