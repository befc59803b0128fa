import type { TileSizing } from '../../base/app/layout/tileSizing'
import { PlayIcon } from '../../kit/components/badges/PlayIcon'
import { TileImage } from '../../kit/components/images/TileImage'
import { View } from '../../kit/focus/primitives'
import { type BoxStyle, getGlobalStyles } from '../../kit/styles/globalStyles'
import { type MediaAsset, useMediaAssetImage } from '../../kit/styles/mediaAssetImage'
import { memoized } from '../../kit/styles/memoized'
import { resolveTileItemStyle } from '../../services/content/catalogue/tileStyles'
import { TileBackdrop } from './layers/TileBackdrop'
import { type TileLook, useTileLook } from './look'
import type { TileProps } from './props'
import { TileBox } from './TileBox'

/** Leaves out `isFirstRow` and `isLastRow`, to centre the focus animation. */
export function Round({ isFirstRow, isLastRow, ...tile }: TileProps) {
  const { item, styling, sizing } = tile
  const button = getGlobalStyles().getPressable(styling.components?.button?._id)
  const look = circular(useTileLook(tile), sizing, button)
  const itemStyle = resolveTileItemStyle(styling, item)
  const { imageUrl, displayWidth } = useMediaAssetImage({ data: item as MediaAsset, sizing, tileType: 'Round' })
  const { imageWidth: diameter } = sizing
  return (
    <TileBox tile={tile} look={look}>
      <View testID="round_image_view_container" style={look.circle}>
        <TileBackdrop tileStyle={itemStyle} width={diameter} height={diameter} testID="round_backdrop_element" />
        {!itemStyle?.hideImage && (
          <>
            <TileImage
              uri={imageUrl}
              width={displayWidth}
              height={displayWidth}
              disablePlaceholder
              testID="round_image_element"
            />
            <PlayIcon styling={styling} sizing={sizing} listType="Round" testID="round_play_icon" />
          </>
        )}
      </View>
    </TileBox>
  )
}

const circular = memoized((look: TileLook, { contentHeight, imageWidth }: TileSizing, button: BoxStyle) => ({
  ...look,
  box: { ...look.box, borderWidth: button.borderWidth, borderRadius: contentHeight },
  fill: { ...look.fill, borderRadius: contentHeight },
  circle: { ...look.imageBox, height: imageWidth, borderRadius: imageWidth },
}))
