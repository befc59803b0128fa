// A wide card with texts beside the artwork.
import { findTranslation } from '../../../base/app/items/itemNames'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useAppStore } from '../../../base/app/stores/appStore'
import { Image } from '../../../kit/components/images/Image'
import { TileImage } from '../../../kit/components/images/TileImage'
import { Text } from '../../../kit/components/texts/Text'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { type MediaAsset, mediaAssetImage } from '../../../kit/styles/mediaAssetImage'
import { memoized } from '../../../kit/styles/memoized'
import { OVER_IMAGE_COLORS, pageColors } from '../../../kit/styles/pageColors'
import { TileBackdrop } from '../layers/TileBackdrop'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileLook } from '../look'
import type { TileProps } from '../props'
import { TileBox } from '../TileBox'
import { LiveStatusTileTags } from '../tags/LiveStatusTileTags'
import { tileTextStyles } from '../texts/styles'
import { useTile } from '../useTile'
import { promoArtworkGeometry } from './promoArtworkGeometry'

const BLUR = 40
const FILL = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }
const SCRIM = { ...StyleSheet.absoluteFill, backgroundImage: 'linear-gradient(transparent 20%, rgba(0, 0, 0, 0.8))' }

export function Promo(props: TileProps) {
  const tile = useTile(props)
  const { item, data, styling, sizing, itemStyle, screenName } = tile
  const description = useAppStore(() => findTranslation(data.translations))
  const { texts } = tileTextStyles(styling.texts)
  const { card, frame, textColumn, artwork, tileType } = promoLook(tile.look, sizing, styling.placement?.artwork_shape)
  const id = `promo_${screenName}`

  const asset = item as MediaAsset
  const hasImage = !itemStyle?.hideImage
  const imageUrl = hasImage && mediaAssetImage({ data: asset, sizing: artwork, tileType }, screenName).imageUrl
  const wideImageUrl = mediaAssetImage({ data: asset, sizing, tileType: 'Widescreen', blur: BLUR }, screenName).imageUrl
  // False for images that don't come from the image resizer, because they can't be blurred.
  const isBlurred = hasImage && !itemStyle?.image && !itemStyle?.gradient && wideImageUrl.includes('blur=')
  const name = texts.show_title && data.name
  const synopsis = texts.show_subtext && description
  const hasScrim = !itemStyle?.hideText && Boolean(name || synopsis) && (isBlurred || Boolean(itemStyle?.image))
  const { title, subtext } = tileTextStyles(styling.texts, hasScrim ? 'on image' : undefined)
  return (
    <TileBox tile={tile} look={tile.look}>
      <View testID={`${id}_view_container`} style={card}>
        {isBlurred && <TileBlurBackdrop uri={wideImageUrl} testID={`${id}_blur_backdrop_element`} />}
        <TileBackdrop
          tileStyle={itemStyle}
          width={sizing.contentWidth}
          height={sizing.contentHeight}
          testID={`${id}_backdrop_element`}
        />
        {hasScrim && <View testID="promo_text_scrim_element" style={SCRIM} />}
        {imageUrl && (
          <View testID="promo_image_view_container" style={frame}>
            <TileImage uri={imageUrl} width="100%" height="100%" testID="promo_image_element" />
            <TileOverlays tile={{ ...tile, sizing: artwork }} listType="Promo" testIDPrefix={id} hideLiveTags />
          </View>
        )}
        {!itemStyle?.hideText && (
          <View
            testID="promo_content_view_container"
            style={[textColumn, hasScrim ? OVER_IMAGE_COLORS : pageColors(tile.look.imageStyles.background)]}
          >
            {name && (
              <Text aria-hidden testID="promo_title_text" numberOfLines={2} style={title}>
                {name}
              </Text>
            )}
            {synopsis && (
              <Text testID="promo_subtext_text" numberOfLines={2} style={subtext}>
                {synopsis}
              </Text>
            )}
          </View>
        )}
        <LiveStatusTileTags data={data} styling={styling} isLive={tile.isLive} testID={`${id}_live_status_tags`} />
      </View>
    </TileBox>
  )
}

const TileBlurBackdrop = ({ uri, testID }: { uri: string; testID: string }) => (
  <Image key={uri} uri={uri} testID={testID} style={FILL} />
)

const promoLook = memoized((look: TileLook, sizing: TileSizing, shape: string | undefined) => {
  const { inset, width, height, tileType } = promoArtworkGeometry(sizing.contentHeight, shape)
  // The inset is measured from the card's outer edge, so the width of the border is subtracted.
  const margin = Math.max(inset - look.pressableStyles.borderWidth, 0)
  return {
    tileType,
    artwork: { ...sizing, contentWidth: width, contentHeight: height, imageWidth: width, imageHeight: height },
    card: {
      ...StyleSheet.absoluteFill,
      flexDirection: 'row',
      alignItems: 'center',
      overflow: 'hidden',
      borderRadius: look.backdropBorderRadius,
    },
    frame: { width, height, marginLeft: margin, overflow: 'hidden', borderRadius: look.imageBorderRadius },
    textColumn: { flex: 1, paddingHorizontal: s(12), paddingVertical: s(8) },
  } as const
})
