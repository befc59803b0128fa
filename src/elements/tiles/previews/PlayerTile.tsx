// A wide tile that can play a preview.
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { Suspense } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { Icon } from '../../../kit/components/icons/Icon'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { isSlide } from '../../../services/content/catalogue/slides'
import { checkParentalLockShouldApply } from '../../../services/profiles/parentalLock'
import { CornerLogo } from '../layers/logos'
import { TextScrim } from '../layers/TextScrim'
import { TileArtwork } from '../layers/TileArtwork'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileProps } from '../props'
import { SlideTile } from '../Slide'
import { TileBox } from '../TileBox'
import { displayedTitle, isChannelOrCam, programOf } from '../texts/lines'
import { tileTextStyles } from '../texts/styles'
import { renderText, renderTitle, TileBelowText } from '../texts/TileBelowText'
import { type Tile, useTile } from '../useTile'
import { loadPreviewSources, PreviewVideo } from './lazyPreviews'
import { resolvePlayerTileTrailerBehavior } from './previewTiming'
import { useTileAttention } from './tileAttention'
import { useTilePreview } from './useTilePreview'

export function PlayerTile(props: TileProps) {
  const slide: unknown = props.item
  return isSlide(slide) ? <SlideTile {...props} slide={slide} testIDPrefix="player" /> : <ItemTile {...props} />
}

const ONLY_BACKGROUND = { hideImage: true, hideText: false }

function ItemTile(props: TileProps) {
  const tile = { ...useTile(props), itemStyle: null }
  const { item, data, styling, look, screenName } = tile
  const { preview, start, stop } = useTilePreview(item._id)
  const begin = () =>
    start(resolvePlayerTileTrailerBehavior(styling.trailer), async () =>
      (await loadPreviewSources()).resolvePreviewSource(item as ContentItem, programOf(data)),
    )
  const attention = useTileAttention(tile, begin, stop)

  const id = `player_${screenName}`
  const placement = styling.texts?.placement_text
  // Checked during the preview, too, because the video continues into the next programme, which may need the parental
  // code.
  const isLocked =
    preview === 'locked' ||
    (preview !== undefined &&
      item._contentType === 'Channels' &&
      checkParentalLockShouldApply(item as ContentItem, programOf(data)))
  const video = isLocked ? undefined : preview
  const hasChannelLogo = isChannelOrCam(data) || screenName === ScreenNames.Channels || screenName === ScreenNames.Cams
  return (
    <View testID={`${id}_view_container`} style={look.column}>
      <TileBox tile={{ ...tile, ...attention }} look={look} supportsHeroLink={false}>
        <TileArtwork
          tile={isLocked ? { ...tile, itemStyle: ONLY_BACKGROUND } : tile}
          kind="Player"
          keepsPlaceholder
          imageTestID={`${id}_image_element`}
        >
          {video && (
            <ErrorBoundary level="overlay" onError={stop}>
              <Suspense>
                <PreviewVideo {...video} />
              </Suspense>
            </ErrorBoundary>
          )}
          {isLocked && (
            <View testID={`${id}_lock_view_container`} style={[StyleSheet.absoluteFill, CENTRED]}>
              <Icon icon={faLock} color="#ffffff" size={s(50)} />
            </View>
          )}
          {placement === 'Above' && <TextsAbove tile={tile} hidesProviderBar={Boolean(video)} />}
          {placement === 'Below' && hasChannelLogo && <CornerLogo item={data} side={30} inset={10} testIDPrefix={id} />}
          {data._contentType === 'Recordings' && <RecordingDot />}
          {!video && <TileOverlays tile={tile} listType="Player" testIDPrefix={id} showProviderBar />}
        </TileArtwork>
      </TileBox>
      {placement === 'Below' && <TileBelowText tile={tile} testID={`${id}_below_text_view_container`} />}
    </View>
  )
}

const CENTRED = { alignItems: 'center', justifyContent: 'center' } as const

function TextsAbove({ tile, hidesProviderBar }: { tile: Tile; hidesProviderBar: boolean }) {
  const { data, program, styling, progress, screenName } = tile
  const { title, subsubtext, progress: bar } = tileTextStyles(styling.texts, 'on image')
  return (
    <TextScrim
      tile={tile}
      padding={s(5)}
      hidesProviderBar={hidesProviderBar}
      testID={`player_${screenName}_above_text_view_container`}
    >
      {renderTitle(displayedTitle(data), title)}
      {progress > -1 && (
        <View style={bar}>
          <ProgressBar width="100%" progress={progress} />
        </View>
      )}
      {renderText((program ?? programOf(data))?.n, subsubtext)}
    </TextScrim>
  )
}

const RecordingDot = () => (
  <View style={{ ...CENTRED, position: 'absolute', top: s(5), right: s(5), flexDirection: 'row', gap: s(5) }}>
    <View style={{ padding: s(5), borderRadius: s(5), backgroundColor: 'crimson' }} />
    {renderText(getTranslation('recording'), { color: '#fff', fontSize: getFontSize('text-sm'), fontWeight: 'bold' })}
  </View>
)
