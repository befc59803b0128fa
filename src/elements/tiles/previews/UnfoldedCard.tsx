// The wide card into which a poster unfolds.
import { Suspense } from 'react'
import { findTranslation } from '../../../base/app/items/itemNames'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { type StyleRecord, View } from '../../../kit/focus/primitives'
import { isMissingImage } from '../../../kit/styles/mediaAssetImage'
import { TextScrim } from '../layers/TextScrim'
import { tileTextStyles } from '../texts/styles'
import { renderText, renderTitle } from '../texts/TileBelowText'
import type { Tile } from '../useTile'
import { PreviewVideo } from './lazyPreviews'
import type { TilePreview } from './runPreview'
import { backdropUrl, unfoldedWidth } from './unfoldedSize'
import './previews.css'

type Props = {
  tile: Tile
  isOpen: boolean
  video: Exclude<TilePreview, 'locked'> | undefined
  /** Called when the backdrop has loaded. */
  onBackdrop: () => void
  onEnd: () => void
}

const SHADE = 'linear-gradient(to top, black, rgba(0,0,0,0.4) 60%, transparent)'

export function UnfoldedCard({ tile, isOpen, video, onBackdrop, onEnd }: Props) {
  const { sizing, look } = tile
  const { borderWidth, borderRadius } = look.pressableStyles
  const card = {
    '--folded-width': `${sizing.contentWidth}px`,
    '--open-width': `${unfoldedWidth(sizing)}px`,
    position: 'absolute',
    top: -borderWidth,
    left: -borderWidth,
    height: sizing.contentHeight,
    zIndex: 2,
    overflow: 'hidden',
    borderWidth,
    borderRadius,
    borderColor: 'inherit',
    backgroundColor: look.imageStyles.background,
  } as StyleRecord
  return (
    <View
      testID="morphing_card_view_container"
      className="unfolded-card"
      dataSet={{ open: isOpen ? '' : undefined }}
      style={card}
    >
      <View style={{ width: unfoldedWidth(sizing) - 2 * borderWidth, height: '100%' }}>
        <img
          src={backdropUrl(tile) || undefined}
          alt=""
          draggable={false}
          data-testid="morphing_backdrop_image_element"
          style={{ width: '100%', height: '100%', objectFit: 'cover' }}
          onLoad={onBackdrop}
        />
        {video && (
          <Suspense>
            <PreviewVideo {...video} onEnd={onEnd} />
          </Suspense>
        )}
        <TextScrim tile={tile} padding={s(8) + look.imageStyles.margin} gradient={SHADE} hidesProviderBar>
          <Texts tile={tile} />
        </TextScrim>
      </View>
    </View>
  )
}

function Texts({ tile: { data, styling, sizing, progress } }: { tile: Tile }) {
  const { texts, title, subtext } = tileTextStyles(styling.texts, 'on image')
  const side = sizing.imageWidth
  const imageUrl = data.images?.logo
  return (
    <View testID="morphing_text_view_container" className="unfolded-texts" style={{ gap: s(5) }}>
      {isMissingImage(imageUrl) ? (
        renderTitle(data.name, title)
      ) : (
        <RemoteImageHeightWidth
          uri={getCorrectStoragePrefix({ imageUrl, width: side, contentType: data._contentType })}
          desiredWidth={side}
          desiredHeight={side}
          style={{ marginVertical: 0 }}
        />
      )}
      {renderText(findTranslation(data.translations), [subtext, { marginTop: 0, fontSize: getFontSize('text-xs') }], 2)}
      {texts.show_progress && progress > 0 && <ProgressBar width={side - s(10)} progress={progress} />}
    </View>
  )
}
