import { View } from '../../kit/focus/primitives'
import { TileArtwork } from './layers/TileArtwork'
import { TileOverlays } from './layers/TileOverlays'
import type { TileProps } from './props'
import { TileBox } from './TileBox'
import { TileAboveText } from './texts/TileAboveText'
import { TileBelowText } from './texts/TileBelowText'
import { useTile } from './useTile'

export function Square(props: TileProps) {
  const tile = useTile(props)
  const id = `square_${tile.screenName}`
  const placement = tile.styling.texts?.placement_text
  return (
    <View testID={`${id}_view_container`} style={tile.look.column}>
      <TileBox tile={tile} look={tile.look}>
        <TileArtwork
          tile={tile}
          kind="Square"
          backdropTestID={`${id}_backdrop_element`}
          imageTestID={`${id}_${tile.data._contentType}_image_element`}
        >
          {!tile.itemStyle?.hideImage && (
            <TileOverlays tile={tile} listType="Square" testIDPrefix={id} showProviderBar />
          )}
          {placement === 'Above' && <TileAboveText tile={tile} testID={`${id}_above_text_view_container`} />}
        </TileArtwork>
      </TileBox>
      {placement === 'Below' && <TileBelowText tile={tile} testID={`${id}_below_text_view_container`} />}
    </View>
  )
}
