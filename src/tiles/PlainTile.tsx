// A picture with the title below it. It stands in for the tiles of every kind until they are built.
import { memo } from 'react'
import { FOCUS_SCALE } from '../app/constants'
import type { RailTypeInternal } from '../app/items/railTypes'
import type { TileSizing } from '../app/layout/tileSizing'
import { TileImage } from '../components/images/TileImage'
import { type FocusToken, Pressable } from '../components/Pressable'
import { Text } from '../components/Text'
import type { ListedItem } from '../content/catalogue/contentLists'
import { View } from '../focus/primitives'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { useRailStyles } from '../styles/elementStyles'
import { type MediaAsset, useMediaAssetImage } from '../styles/mediaAssetImage'
import { getSubtitleFontSize } from '../styles/tileMeasures'

type Props = {
  item: ListedItem
  tileType: string
  sizing: TileSizing
  styling: RailDescriptor
  focusKey: string
  hasPreferredFocus?: FocusToken
  onFocus: (item: ListedItem) => void
  onPress: (item: ListedItem) => void
}

// Kinds whose pictures have the shape of another kind's.
const PICTURES: Readonly<Record<string, RailTypeInternal>> = {
  Morphing: 'Rectangle',
  Mixed: 'Widescreen',
  Promo: 'Widescreen',
}

export const PlainTile = memo(function PlainTile(props: Props) {
  const { item, tileType, sizing, styling, focusKey, hasPreferredFocus, onFocus, onPress } = props
  const { contentWidth, contentHeight, imageWidth, imageHeight, textTopMargin } = sizing
  const { focusStyles, pressableStyles, imageBorderRadius } = useRailStyles({ styling, elementType: 'Rails' })
  const { imageUrl } = useMediaAssetImage({
    data: item as MediaAsset,
    sizing,
    tileType: PICTURES[tileType] ?? (tileType as RailTypeInternal),
  })
  const { name = '' } = item
  const { placement_text, show_title, title_color, title_bold } = styling.texts ?? {}
  // The focused tile grows, but not over its title.
  const growth = (contentHeight * (FOCUS_SCALE - 1)) / 2
  return (
    <View style={{ width: contentWidth }}>
      <Pressable
        testID="tile"
        accessibilityLabel={name}
        animatorOptions={focusStyles}
        focusOptions={{ focusKey }}
        hasPreferredFocus={hasPreferredFocus}
        onFocus={() => onFocus(item)}
        onPress={() => onPress(item)}
        style={{ width: contentWidth, height: contentHeight, borderRadius: pressableStyles.borderRadius }}
      >
        <TileImage uri={imageUrl} width={imageWidth} height={imageHeight} borderRadius={imageBorderRadius} />
      </Pressable>
      {placement_text === 'Below' && show_title && (
        <Text
          numberOfLines={1}
          style={{
            marginTop: textTopMargin + growth,
            color: title_color || '#ffffff',
            fontSize: getSubtitleFontSize(),
            fontWeight: title_bold ? 'bold' : 'normal',
          }}
        >
          {name}
        </Text>
      )}
    </View>
  )
})
