// A wide tile with texts on its image.
import { isPhone, isPWA, isTablet, isWeb } from '../../../base/app/device/platform'
import { findTranslation } from '../../../base/app/items/itemNames'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { Text } from '../../../kit/components/texts/Text'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { OVER_IMAGE_COLORS } from '../../../kit/styles/pageColors'
import { RecordingBadge } from '../layers/RecordingBadge'
import { TileArtwork } from '../layers/TileArtwork'
import { TileOverlays } from '../layers/TileOverlays'
import { LogoRow } from '../meta/LogoRow'
import { MetaRow } from '../meta/MetaRow'
import type { TileProps } from '../props'
import { getBannerContentScale } from '../shapes'
import { TileBox } from '../TileBox'
import { tagLabel } from '../tags/programTag'
import { programOf } from '../texts/lines'
import { tileTextStyles } from '../texts/styles'
import { type Tile, useTile } from '../useTile'

export function Banner(props: TileProps) {
  const tile = { ...useTile(props), itemStyle: null }
  const { shade, badge } = bannerLook(tile.sizing, tile.styling.texts)
  return (
    <TileBox tile={tile} look={tile.look}>
      <TileArtwork tile={tile} kind="Banner" testID="banner_image_view_container" imageTestID="banner_background_image">
        <View style={shade} />
        <TileOverlays tile={tile} listType="Banner" testIDPrefix="banner" />
        <BannerTexts tile={tile} />
        {tile.recordingStatus && (
          <View testID="banner_recording_view_container" style={badge}>
            <RecordingBadge label={tagLabel(tile.recordingStatus)} testID="banner_recording" />
          </View>
        )}
      </TileArtwork>
    </TileBox>
  )
}

function BannerTexts({ tile: { item, data, styling, sizing } }: { tile: Tile }) {
  const description = useAppStore(() => findTranslation(data.taglines) || findTranslation(data.translations))
  const { texts } = tileTextStyles(styling.texts)
  const look = bannerLook(sizing, styling.texts)
  const program = data._contentType === 'Channels' ? programOf(data) : undefined
  const row = { item, program, styling }
  return (
    <View testID="banner_content_overlay" style={look.column}>
      {(texts.show_title || (program ? program.l : data.images?.logo)) && (
        <View aria-hidden={!program}>
          <LogoRow
            {...row}
            desiredImageWidth={sizing.imageWidth * 0.3}
            desiredImageHeight={(sizing.imageHeight * 0.35) / (isWeb() && !isPWA() ? 1.7 : 1)}
            alwaysShowTitle={texts.show_title}
          />
        </View>
      )}
      {texts.show_subtext && (
        <>
          <View style={look.facts}>
            <MetaRow {...row} />
          </View>
          <Text testID="banner_description_text" numberOfLines={isPhone() ? 1 : 2} style={look.description}>
            {description}
          </Text>
        </>
      )}
    </View>
  )
}

const SHADE_FROM_BELOW = 'linear-gradient(to top, rgba(0, 0, 0, 0.9), rgba(0, 0, 0, 0.1) 80%, transparent)'
const SHADE_FROM_CORNER = 'linear-gradient(25deg, rgba(0, 0, 0, 0.7), rgba(0, 0, 0, 0.5) 35%, transparent 70%)'

const bannerLook = memoized(({ imageWidth }: TileSizing, texts: RailDescriptor['texts']) => {
  const scale = getBannerContentScale()
  const byDevice = <Value,>(phone: Value, other: Value) => (isPhone() ? phone : other)
  const factsScale = byDevice(0.5, scale)
  const fontSize = getFontSize(byDevice('text-xs', 'text-sm')) * 1.3 * scale
  return {
    shade: {
      ...StyleSheet.absoluteFill,
      backgroundImage: isPhone() || isTablet() ? SHADE_FROM_CORNER : SHADE_FROM_BELOW,
    },
    column: {
      ...OVER_IMAGE_COLORS,
      position: 'absolute',
      left: 0,
      top: 0,
      bottom: 0,
      width: imageWidth * byDevice(0.81, 0.45),
      paddingHorizontal: s(byDevice(8, 20)) * scale,
      paddingVertical: s(byDevice(4, 16)) * scale,
      justifyContent: 'flex-end',
    },
    facts: {
      // As wide as the image, because a second line of tags would push the logo out of it.
      width: imageWidth / factsScale,
      marginTop: -s(byDevice(9, 3)),
      marginBottom: -s(byDevice(4, 0)),
      transform: `scale(${factsScale})`,
      transformOrigin: 'left center',
    },
    description: {
      ...tileTextStyles(texts, 'on image').subtext,
      marginTop: 0,
      fontSize,
      lineHeight: fontSize * 1.4,
      // A name of two lines must not shrink the description.
      flexShrink: 0,
    },
    badge: {
      position: 'absolute',
      top: s(10) * scale,
      right: s(10) * scale,
      transform: `scale(${scale})`,
      transformOrigin: 'right top',
    },
  } as const
})
