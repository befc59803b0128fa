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
  /** In a phone's browser it looks like the buttons around it. */
  isOfPhonePage?: boolean
}

/** `item` is the series of an episode, and the channel of a programme. */
export function FavoriteButton({ item, isOfPhonePage, ...button }: Props) {
  const isFavorite = useIsFavorite(item)
  const face = {
    ...button,
    icon: isFavorite ? faHeart : faOutlinedHeart,
    text: 'favorite',
    'aria-pressed': isFavorite,
    onPress: () => manageFavorite({ item }),
  }
  return isOfPhonePage ? <PWARound {...face} context="player" /> : <RoundPlayerButton {...face} noMargin />
}
