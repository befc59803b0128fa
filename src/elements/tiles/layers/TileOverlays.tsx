import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import { FavoriteIcon } from '../../../kit/components/badges/FavoriteIcon'
import { PlayIcon } from '../../../kit/components/badges/PlayIcon'
import { ProviderLogoBar } from '../../../kit/components/badges/ProviderLogoBar'
import { getIconStyles } from '../../../kit/styles/elementStyles'
import { Ribbon } from '../ribbons/Ribbon'
import { LiveStatusTileTags } from '../tags/LiveStatusTileTags'
import { isChannelOrCam } from '../texts/lines'
import type { Tile } from '../useTile'

type Props = {
  tile: Pick<Tile, 'data' | 'styling' | 'sizing' | 'isLive' | 'look'>
  listType: RailTypeInternal
  testIDPrefix: string
  showProviderBar?: boolean
  hideRibbon?: boolean
  hideLiveTags?: boolean
}

export function TileOverlays({ tile, listType, testIDPrefix, showProviderBar, hideRibbon, hideLiveTags }: Props) {
  const { data, styling, sizing, isLive, look } = tile
  return (
    <>
      {showProviderBar && data.provider && (
        <ProviderLogoBar provider={data.provider} sizing={sizing} testIDPrefix={testIDPrefix} />
      )}
      {!hideRibbon && (data.ribbons || data.upsell) && <Ribbon item={data} sizing={sizing} listType={listType} />}
      {getIconStyles().showFavorite && (
        <FavoriteIcon
          data={data}
          sizing={sizing}
          listType={listType}
          imageBorderRadius={look.imageBorderRadius}
          testID={`${testIDPrefix}_favorite_view_container`}
        />
      )}
      {getIconStyles(styling.override?.icons).showPlay && (
        <PlayIcon styling={styling} sizing={sizing} listType={listType} testID={`${testIDPrefix}_play_icon`} />
      )}
      {!hideLiveTags && isChannelOrCam(data) && (
        <LiveStatusTileTags data={data} styling={styling} isLive={isLive} testID={`${testIDPrefix}_live_status_tags`} />
      )}
    </>
  )
}
