/*
 * Draws a heart over a tile's image for titles that `useIsFavorite` reports as favourites. The
 * theme can switch it off through `showFavorite`, and recordings never get it. The size comes from
 * `calculateTileBasedSize`, and the same size then limits how far the icon may move inwards from a
 * rounded corner.
 */
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useIsFavorite } from '../../../services/profiles/lists/useFavoriteWatchlist'
import { type Style, View } from '../../focus/primitives'
import { getIconStyles } from '../../styles/elementStyles'
import { OVER_IMAGE_COLORS } from '../../styles/pageColors'
import { Icon } from '../icons/Icon'
import { calculateTileBasedSize } from './badgeSize'

type Props = {
  data: { _id?: string; _contentType?: string }
  sizing: TileSizing
  listType?: RailTypeInternal
  imageBorderRadius?: number
  containerStyle?: Style
  testID?: string
}

/**
 * The distance between the middle of a rounded corner's arc and the corner itself, per axis, as a fraction of the
 * radius.
 */
const ARC_INSET = 1 - Math.SQRT1_2

export function FavoriteIcon(props: Props) {
  const { data, sizing, listType, imageBorderRadius = 0, containerStyle, testID = 'favorite_icon' } = props
  const { showFavorite, background } = getIconStyles()
  const isFavorite = useIsFavorite(data)
  // This exit has to stay below the hooks, because React needs the same hook calls on every
  // render.
  if (!isFavorite || !showFavorite || data._contentType === 'Recordings') return null

  const size = calculateTileBasedSize({ sizing, listType, contentType: data._contentType }, s(8), s(28))
  // Keeps the icon clear of the image's rounded corner.
  const maxInset = Math.min(sizing.imageWidth, sizing.imageHeight) / 2 - size
  // With a radius of 40 the arc asks for about 11.7. A very large radius is cut off at `maxInset`,
  // and `minInset` wins over both, even if `maxInset` is negative on a tiny image.
  const inset = (minInset: number) => Math.max(minInset, Math.min(imageBorderRadius * ARC_INSET, maxInset))
  return (
    <View
      testID={testID}
      style={[OVER_IMAGE_COLORS, { position: 'absolute', top: inset(s(4.5)), right: inset(s(5)) }, containerStyle]}
    >
      <Icon icon={faHeart} color={background} size={size} />
    </View>
  )
}
