import { isTV } from '../../base/app/device/platform'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { isSubItemData } from '../../base/schemas/subItem'
import { View } from '../../kit/focus/primitives'
import { isSlide } from '../../services/content/catalogue/slides'
import { isCached } from '../../services/downloads/cachedItems'
import { ChildDownload } from './layers/ChildDownload'
import { CornerLogo, TitleLogo } from './layers/logos'
import { RecordingStatusBadge } from './layers/RecordingBadge'
import { TileArtwork } from './layers/TileArtwork'
import { TileOverlays } from './layers/TileOverlays'
import type { TileProps } from './props'
import { SlideTile } from './Slide'
import { TileBox } from './TileBox'
import { isChannelOrCam, programOf } from './texts/lines'
import { TileAboveText } from './texts/TileAboveText'
import { TileBelowText } from './texts/TileBelowText'
import { type Tile, useTile } from './useTile'

export function Widescreen(props: TileProps) {
  const slide: unknown = props.item
  return isSlide(slide) ? <SlideTile {...props} slide={slide} testIDPrefix="widescreen" /> : <ItemTile {...props} />
}

const DIMMED = { opacity: 0.5 }
/** The episode list of a season has space for synopses. */
const EPISODE_TEXT_LINES = { titleNumberOfLines: 2, subtextNumberOfLines: 4 }

function ItemTile(props: TileProps) {
  const tile = useTile(props)
  const { data, look, itemStyle } = tile
  const isUnavailableOffline = useDeviceStore(state => !state.isConnectedToNetwork && needsConnection(tile))
  const placement = tile.styling.texts?.placement_text ?? ''
  const hasImage = !itemStyle?.hideImage
  const hasStatus = hasImage && (placement === 'Below' || placement === '')
  return (
    <View testID="widescreen_main_view_container" style={isUnavailableOffline ? [look.column, DIMMED] : look.column}>
      <TileBox tile={isUnavailableOffline ? { ...tile, onPress: undefined } : tile} look={look}>
        <TileArtwork
          tile={tile}
          kind="Widescreen"
          blur={showsOnlyLogo(tile)}
          testID="widescreen_content_view_container"
          backdropTestID="widescreen_backdrop_element"
          imageTestID="widescreen_image_element"
        >
          {hasStatus && (isChannelOrCam(data) || data._contentType === 'Recordings') && <CornerLogo item={data} />}
          {placement === 'Above' && <TileAboveText tile={tile} testID="widescreen_title_view_container" />}
          {tile.recordingStatus && (hasStatus || (placement === 'Above' && !itemStyle?.hideText)) && (
            <RecordingStatusBadge
              status={tile.recordingStatus}
              testID={hasStatus ? `widescreen_recording_${tile.recordingStatus}` : 'widescreen_recording'}
            />
          )}
          {hasImage && placement === 'Hide' && <TitleLogo tile={tile} />}
          {hasImage && <TileOverlays tile={tile} listType="Widescreen" testIDPrefix="widescreen" showProviderBar />}
        </TileArtwork>
      </TileBox>
      {!isTV() && isSubItemData(data) && <ChildDownload tile={tile} item={data} />}
      {placement === 'Below' && (
        <TileBelowText
          tile={props.screenName === ScreenNames.Seasons ? { ...EPISODE_TEXT_LINES, ...tile } : tile}
          testID="widescreen_below_text_view_container"
        />
      )}
    </View>
  )
}

const needsConnection = ({ data, screenName }: Tile) =>
  (isSubItemData(data) || (data._contentType === 'Shorts' && screenName === ScreenNames.Short_Player)) &&
  !isCached(data._id)

function showsOnlyLogo({ data, screenName }: Tile): boolean {
  if (!isChannelOrCam(data) || data.interactivetv?.preview_enabled) return false
  const isCam = screenName === ScreenNames.Cams || data._contentType === 'Cams'
  return isCam || !/^https?:\/\//.test(programOf(data)?.m ?? '')
}
