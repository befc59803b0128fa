import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'
import { TileImage } from '../../kit/components/images/TileImage'
import { View } from '../../kit/focus/primitives'
import { useTileLook } from './look'
import type { TileProps } from './props'
import { TileBox } from './TileBox'

type Props = TileProps & { slide: { url?: string }; testIDPrefix: string }

/** An image that the operator has placed among the items. */
export function SlideTile({ slide, testIDPrefix, onPress, onLongPress, ...tile }: Props) {
  const look = useTileLook(tile)
  const { imageWidth: width, imageHeight: height } = tile.sizing
  return (
    <View testID={`${testIDPrefix}_slide_main_view_container`} style={look.column}>
      <TileBox
        tile={tile}
        look={look}
        supportsHeroLink={false}
        label="slide"
        testID={`${testIDPrefix}_slide_pressable`}
      >
        <TileImage
          uri={getCorrectStoragePrefix({ imageUrl: slide.url, width, height, aspectRatio: '16:9' })}
          width={width}
          height={height}
          borderRadius={look.imageBorderRadius}
          testID={`${testIDPrefix}_slide_image_element`}
        />
      </TileBox>
    </View>
  )
}
