// A card for rows of items whose images have different shapes.
import { getSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useAppStore } from '../../../base/app/stores/appStore'
import { isSubItemData } from '../../../base/schemas/subItem'
import { FavoriteIcon } from '../../../kit/components/badges/FavoriteIcon'
import { PlayIcon } from '../../../kit/components/badges/PlayIcon'
import { ProviderLogoBar, useProviderLogoBarHeight } from '../../../kit/components/badges/ProviderLogoBar'
import { Image } from '../../../kit/components/images/Image'
import { TileImage } from '../../../kit/components/images/TileImage'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { mutedOnPageColor, pageColors } from '../../../kit/styles/pageColors'
import { getProgressHorizontalMargin, lineGap } from '../../../kit/styles/tileMeasures'
import { isSlide } from '../../../services/content/catalogue/slides'
import { useSubItemProgress } from '../../../services/profiles/progress/useContentProgress'
import { RecordingStatusBadge } from '../layers/RecordingBadge'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileLook } from '../look'
import type { TileItem, TileProps } from '../props'
import { TileBox } from '../TileBox'
import { buildGenreLine } from '../texts/genreLine'
import { programOf } from '../texts/lines'
import { tileTextStyles } from '../texts/styles'
import { renderText, renderTitle } from '../texts/TileBelowText'
import { type Tile, useTile } from '../useTile'
import { insetImageSize, mixedImageUrl, mixedShapeOf } from './mixedImage'

const BLUR = 10
const BLURRED_COPY = { position: 'absolute', left: '-9%', top: '-9%', width: '118%', height: '118%' } as const

export function Mixed(props: TileProps) {
  const baseTile = useTile(props)
  const childProgress = useSubItemProgress(props.item)
  const { data, styling, screenName } = baseTile
  const { look, sizing } = cardOf(baseTile.look, baseTile.sizing)
  const isChild = isSubItemData(data)
  const isSlideItem = isSlide(data as unknown)
  const hasBar = styling.texts?.show_progress !== false && data._contentType !== 'Radios'
  const tile = {
    ...baseTile,
    look,
    sizing,
    progress: hasBar ? (isChild ? childProgress : baseTile.progress) : 0,
    onPress: isSlideItem ? undefined : baseTile.onPress,
  }

  const shape = mixedShapeOf(data)
  const frame = { width: sizing.imageWidth, height: sizing.imageHeight }
  const inset = insetImageSize(shape, frame.height)
  return (
    <TileBox tile={tile} look={look} supportsHeroLink={false}>
      <View style={look.imageBox}>
        {inset && (
          <Image
            uri={mixedImageUrl(data, shape, frame, BLUR)}
            testID={`mixed_${screenName}_blur_image_element`}
            style={BLURRED_COPY}
          />
        )}
        <TileImage
          uri={mixedImageUrl(data, shape, inset ?? frame)}
          {...(inset ?? frame)}
          borderRadius={shape === 'Round' ? frame.height : look.imageBorderRadius}
          testID={`mixed_${screenName}_${data._contentType}_image_element`}
        />
        {!isSlideItem && <Badges tile={tile} />}
      </View>
      {!isSlideItem && <Texts tile={tile} />}
    </TileBox>
  )
}

/** Style and sizing of the card, whose height follows from its width. */
const cardOf = memoized((look: TileLook, sizing: TileSizing) => {
  const padding = s(12)
  const edge = 2 * (look.pressableStyles.borderWidth + padding)
  const width = sizing.contentWidth - edge
  const height = (width * 9) / 16
  const card: TileLook = {
    ...look,
    box: {
      ...look.box,
      ...pageColors(look.imageStyles.background),
      height: edge + height + s(8) + s(36),
      padding,
      justifyContent: 'flex-start',
    },
    imageBox: { ...look.imageBox, width, height },
  }
  return { look: card, sizing: { ...sizing, imageWidth: width, imageHeight: height } }
})

function Badges({ tile }: { tile: Tile }) {
  const { data, sizing, progress, recordingStatus } = tile
  const bottom = s(6) + useProviderLogoBarHeight(data.provider, sizing)
  return (
    <>
      {isSubItemData(data) ? (
        <SubItemBadges tile={tile} />
      ) : (
        <TileOverlays tile={tile} listType="Mixed" testIDPrefix="mixed" showProviderBar />
      )}
      {recordingStatus && (
        <RecordingStatusBadge status={recordingStatus} testID={`mixed_recording_${recordingStatus}`} />
      )}
      {progress > 0 && data._contentType !== 'Channels' && (
        <View testID="mixed_progress_container" style={{ position: 'absolute', bottom }}>
          <ProgressBar width={sizing.imageWidth - getProgressHorizontalMargin()} progress={progress} />
        </View>
      )}
    </>
  )
}

/** The favourite icon is that of the parent, such as the series of an episode. */
function SubItemBadges({ tile: { item, data, styling, sizing, look } }: { tile: Tile }) {
  const parent = isSubItemData(item) && getSubItemAdapter(item._contentType).getParentRef(item)
  return (
    <>
      <ProviderLogoBar provider={data.provider} sizing={sizing} testIDPrefix="mixed" />
      {parent && (
        <FavoriteIcon
          data={parent}
          sizing={sizing}
          listType="Mixed"
          imageBorderRadius={look.imageBorderRadius}
          testID="mixed_favorite_view_container"
        />
      )}
      <PlayIcon styling={styling} sizing={sizing} listType="Mixed" testID="mixed_play_icon" />
    </>
  )
}

function Texts({ tile: { item, data, styling, sizing, progress } }: { tile: Tile }) {
  const subtitle = useAppStore(state => subtitleOf(item, data, state.selectedLanguage))
  const { texts, title, subtext } = tileTextStyles(styling.texts)
  return (
    <View style={{ width: sizing.imageWidth, marginTop: s(4) }}>
      {texts.show_title !== false && renderTitle(data.name, title)}
      {progress > 0 && data._contentType === 'Channels' && (
        <View testID="mixed_channel_progress_container" style={{ marginTop: lineGap() }}>
          <ProgressBar width={sizing.imageWidth} progress={progress} />
        </View>
      )}
      {renderText(subtitle, [subtext, { color: texts.subtext_color || mutedOnPageColor('#a1a1a1') }])}
    </View>
  )
}

function subtitleOf(item: TileProps['item'], data: TileItem, language: string): string | undefined {
  if (isSubItemData(item)) return getSubItemAdapter(item._contentType).getSubtitle(item)
  return data._contentType === 'Channels' ? programOf(data)?.n : buildGenreLine(data.genres, language, 3)
}
