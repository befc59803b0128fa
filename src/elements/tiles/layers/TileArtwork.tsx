import type { ReactNode } from 'react'
import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import { TileImage } from '../../../kit/components/images/TileImage'
import { View } from '../../../kit/focus/primitives'
import { type MediaAsset, mediaAssetImage } from '../../../kit/styles/mediaAssetImage'
import type { Tile } from '../useTile'
import { TileBackdrop } from './TileBackdrop'

type Props = {
  tile: Tile
  kind: RailTypeInternal
  blur?: boolean
  /** Shows a placeholder for items without an image. */
  keepsPlaceholder?: boolean
  testID?: string
  backdropTestID?: string
  imageTestID: string
  children?: ReactNode
}

/** The image of the item, in front of the background that the operator may have set for it. */
export function TileArtwork(props: Props) {
  const { tile, kind, blur, keepsPlaceholder, testID, backdropTestID, imageTestID, children } = props
  const { data, sizing, look, itemStyle, screenName } = tile
  const image = mediaAssetImage({ data: data as MediaAsset, sizing, tileType: kind, blur }, screenName)
  return (
    <View testID={testID} style={look.imageBox}>
      {itemStyle && (
        <TileBackdrop
          tileStyle={itemStyle}
          width={sizing.imageWidth}
          height={sizing.imageHeight}
          testID={backdropTestID}
        />
      )}
      {!itemStyle?.hideImage && (image.imageUrl !== '' || keepsPlaceholder) && (
        <TileImage
          uri={image.imageUrl}
          width={image.displayWidth}
          height={image.displayHeight}
          borderRadius={image.displayWidth < sizing.imageWidth ? look.imageBorderRadius : undefined}
          testID={imageTestID}
        />
      )}
      {children}
    </View>
  )
}
