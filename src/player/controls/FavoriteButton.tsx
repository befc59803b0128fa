import { faHeart as faOutlinedHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import type { ComponentProps } from 'react'
import { PWARound } from '../../components/buttons/PWARound'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { manageFavorite } from '../../profiles/service/lists/favorites'
import { useIsFavorite } from '../../profiles/service/lists/useFavoriteWatchlist'
import type { ContentItem } from '../../schemas/contentItem'

type Props = ComponentProps<typeof RoundPlayerButton> & {
  item: ContentItem
  /** Gives the button the look of the other player buttons in a phone's browser. */
  isPwaStyle?: boolean
}

/** `item` is the title that becomes a favourite: for an episode its series, for a programme its channel. */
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
