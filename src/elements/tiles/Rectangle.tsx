import { s } from '../../base/app/layout/sizes'
import { useProviderLogoBarHeight } from '../../kit/components/badges/ProviderLogoBar'
import { ProgressBar } from '../../kit/components/progress/ProgressBar'
import { View } from '../../kit/focus/primitives'
import { getImageStyles } from '../../kit/styles/elementStyles'
import { memoized } from '../../kit/styles/memoized'
import { getProgressHorizontalMargin } from '../../kit/styles/tileMeasures'
import { TileArtwork } from './layers/TileArtwork'
import { TileOverlays } from './layers/TileOverlays'
import type { TileLook } from './look'
import type { TileProps } from './props'
import { TileBox } from './TileBox'
import { TileAboveText } from './texts/TileAboveText'
import { TileBelowText } from './texts/TileBelowText'
import { type Tile, useTile } from './useTile'

/** A poster tile. */
export function Rectangle(props: TileProps) {
  const tile = { ...useTile(props), itemStyle: null }
  const { placement_text: placement, show_progress, show_title } = tile.styling.texts ?? {}
  // If the poster shows texts, the progress bar is among them.
  const hasBar = show_progress && tile.progress > 0 && !(placement === 'Above' && show_title)
  return (
    <View testID="rectangle_main_view_container" style={tile.look.column}>
      <TileBox
        tile={tile}
        look={withThemeBackground(tile.look, getImageStyles().background)}
        supportsHeroLink={!tile.onFocus}
      >
        <TileArtwork
          tile={tile}
          kind="Rectangle"
          keepsPlaceholder
          testID="rectangle_content_view_container"
          imageTestID="rectangle_content_image_element"
        >
          {placement === 'Above' && <TileAboveText tile={tile} testID="rectangle_content_above_view_container" />}
          {hasBar && <PosterProgress tile={tile} />}
          <TileOverlays tile={tile} listType="Rectangle" testIDPrefix="rectangle" showProviderBar />
        </TileArtwork>
      </TileBox>
      {placement === 'Below' && (
        <TileBelowText tile={tile} hideProgress testID="rectangle_content_below_view_container" />
      )}
    </View>
  )
}

/** Replaces the background colour that may be set for the rail or grid with that of the theme. */
const withThemeBackground = memoized((look: TileLook, backgroundColor: string) => ({
  ...look,
  fill: { ...look.fill, backgroundColor },
}))

function PosterProgress({ tile: { data, sizing, progress } }: { tile: Tile }) {
  const bottom = s(6) + useProviderLogoBarHeight(data.provider, sizing)
  return (
    <View testID="rectangle_progress_container" style={{ position: 'absolute', bottom }}>
      <ProgressBar width={sizing.imageWidth - getProgressHorizontalMargin()} progress={progress} />
    </View>
  )
}
