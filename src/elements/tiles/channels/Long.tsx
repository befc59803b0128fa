// A low, wide tile: an image with texts beside it.
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { TileImage } from '../../../kit/components/images/TileImage'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { View } from '../../../kit/focus/primitives'
import { type MediaAsset, mediaAssetImage } from '../../../kit/styles/mediaAssetImage'
import { memoized } from '../../../kit/styles/memoized'
import { pageColors } from '../../../kit/styles/pageColors'
import { RecordingBadge } from '../layers/RecordingBadge'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileLook } from '../look'
import type { TileProps } from '../props'
import { TileBox } from '../TileBox'
import { tagLabel } from '../tags/programTag'
import { programOf, timeRangeWithWeekday } from '../texts/lines'
import { tileTextStyles } from '../texts/styles'
import { renderText, renderTitle } from '../texts/TileBelowText'
import { useTile } from '../useTile'

export function Long(props: TileProps) {
  const tile = useTile(props)
  const { data, styling, progress, recordingStatus, screenName } = tile
  const clock = useDeviceStore(state => state.clockSetting)
  const { look, logo, textColumn, bar, badge, sizing } = longLook(tile.look, tile.sizing)
  const { texts, title, subtext, subsubtext } = tileTextStyles(styling.texts)
  const { imageUrl, isFallback } = mediaAssetImage({ data: data as MediaAsset, sizing, tileType: 'Long' }, screenName)
  const program = tile.program ?? programOf(data)
  return (
    <TileBox tile={tile} look={look}>
      <View testID="long_image_view_container" style={logo}>
        <TileImage
          uri={imageUrl}
          width="100%"
          height="100%"
          contentFit={isFallback ? 'cover' : 'contain'}
          borderRadius={look.imageBorderRadius}
          testID="long_image_element"
        />
        <TileOverlays tile={{ ...tile, sizing }} listType="Long" testIDPrefix="long" showProviderBar />
      </View>
      <View testID="long_text_view_container" style={textColumn}>
        {texts.show_title && renderTitle(data.name, title)}
        {texts.show_progress && progress > -1 && (
          <View style={bar}>
            <ProgressBar width="100%" progress={progress} overrides={styling.override?.progress} />
          </View>
        )}
        {texts.show_subtext && renderText(program?.n, subtext)}
        {texts.show_subsubtext && program && renderText(timeRangeWithWeekday(program, clock), subsubtext)}
      </View>
      {recordingStatus && <RecordingBadge label={tagLabel(recordingStatus)} style={badge} testID="long_recording" />}
    </TileBox>
  )
}

const longLook = memoized((look: TileLook, sizing: TileSizing) => {
  const side = sizing.contentHeight - 2 * look.pressableStyles.borderWidth
  return {
    look: {
      ...look,
      box: { ...look.box, ...pageColors(look.imageStyles.background), flexDirection: 'row' },
    },
    sizing: { ...sizing, contentWidth: side, contentHeight: side, imageWidth: side, imageHeight: side },
    logo: {
      width: side,
      height: side,
      padding: look.imageStyles.margin,
      borderRightWidth: s(1),
      borderColor: '#333333',
      borderRadius: look.backdropBorderRadius,
      overflow: 'hidden',
    },
    textColumn: { flex: 1, paddingHorizontal: s(12) },
    bar: { marginVertical: s(4) },
    badge: { position: 'absolute', top: s(10), right: s(10) },
  } as const
})
