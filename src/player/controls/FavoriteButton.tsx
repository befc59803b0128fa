import { faHeart as faOutlinedHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import type { ComponentProps } from 'react'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { manageFavorite } from '../../profiles/service/lists/favorites'
import { useIsFavorite } from '../../profiles/service/lists/useFavoriteWatchlist'
import type { ContentItem } from '../../schemas/contentItem'

/** `item` is the series of an episode, and the channel of a programme. */
export function FavoriteButton({ item, ...button }: ComponentProps<typeof RoundPlayerButton> & { item: ContentItem }) {
  const isFavorite = useIsFavorite(item)
  return (
    <RoundPlayerButton
      {...button}
      noMargin
      icon={isFavorite ? faHeart : faOutlinedHeart}
      text="favorite"
      aria-checked={isFavorite}
      onPress={() => manageFavorite({ item })}
    />
  )
}
