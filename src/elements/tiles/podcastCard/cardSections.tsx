// The sections of a podcast's card, from top to bottom.
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faVolumeLow } from '@fortawesome/free-solid-svg-icons/faVolumeLow'
import { isPhone } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { TileIconButton } from '../../../kit/components/buttons/TileIconButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { TileImage } from '../../../kit/components/images/TileImage'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { getProgressStyles } from '../../../kit/styles/elementStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { TileOverlays } from '../layers/TileOverlays'
import { cardMeasures } from './cardMeasures'
import type { Card, CardActions } from './useCard'

const ROW = { flexDirection: 'row', alignItems: 'center' } as const

export function CardHeader({ card, onPressInfo }: { card: Card; onPressInfo?: () => void }) {
  const { show, showLogoUrl: imageUrl, styling, inset } = card
  const { controlSize: size, iconClass, gapHeaderPoster } = cardMeasures()
  return (
    <View
      testID="interactivecard_header_view_container"
      style={{ ...ROW, height: size, marginBottom: gapHeaderPoster, paddingHorizontal: inset }}
    >
      {imageUrl !== '' && (
        <View style={{ marginRight: s(8) }}>
          <TileImage
            uri={getCorrectStoragePrefix({ imageUrl, width: size, height: size, contentType: 'Podcasts' })}
            width={size}
            height={size}
            borderRadius={s(4)}
          />
        </View>
      )}
      <Text
        numberOfLines={1}
        style={{ flex: 1, fontSize: getFontSize('text-base'), color: styling.texts?.title_color || ON_PAGE_COLOR }}
      >
        {show.name}
      </Text>
      {onPressInfo && (
        <TileIconButton
          styling={styling}
          buttonKey="button"
          idParts={['interactivecard', 'header', 'info']}
          labelKey="more_info"
          icon={faCircleInfo}
          size={size}
          iconSize={iconClass}
          onPress={onPressInfo}
        />
      )}
    </View>
  )
}

export function CardPoster({ card }: { card: Card }) {
  const { show, styling, look, inset } = card
  const width = Math.max(0, card.sizing.imageWidth - 2 * inset)
  const height = Math.max(0, card.sizing.imageHeight - 2 * inset)
  const imageOptions = {
    imageUrl: card.posterUrl,
    width: Math.round(width),
    height: Math.round(height),
    contentType: 'Podcasts',
    aspectRatio: '16:9',
    blur: card.posterIsFallback,
  }
  const sizing = { ...card.sizing, imageWidth: width, imageHeight: height }
  return (
    <View
      testID="interactivecard_poster_view_container"
      style={{ width, height, margin: inset, borderRadius: s(4), overflow: 'hidden' }}
    >
      <TileImage
        uri={card.posterUrl && getCorrectStoragePrefix(imageOptions)}
        width={width}
        height={height}
        testID="interactivecard_poster_image"
      />
      <TileOverlays
        tile={{ data: show, styling, sizing, isLive: false, look: { ...look, imageBorderRadius: s(4) } }}
        listType="Widescreen"
        testIDPrefix="interactivecard"
      />
    </View>
  )
}

export function CardBody({ card: { episode, styling, inset } }: { card: Card }) {
  if (!episode) return null
  const { title, meta, description, progressFraction } = episode
  const measures = cardMeasures()
  const titleStyle = {
    fontSize: getFontSize('text-lg'),
    fontWeight: 'bold',
    lineHeight: measures.titleHeight,
    color: styling.texts?.title_color || ON_PAGE_COLOR,
  } as const
  const subtext = { fontSize: getFontSize('text-base'), color: styling.texts?.subtext_color || ON_PAGE_COLOR }
  return (
    <View
      testID="interactivecard_body_view_container"
      style={{ flexGrow: 1, marginTop: measures.gapPosterText, paddingHorizontal: inset }}
    >
      <Text numberOfLines={1} style={titleStyle}>
        {title}
      </Text>
      <View style={{ ...ROW, gap: s(12), height: measures.metaHeight, marginTop: measures.gapTitleMeta }}>
        {meta !== '' && (
          <Text numberOfLines={1} style={{ ...subtext, lineHeight: measures.metaHeight }}>
            {meta}
          </Text>
        )}
        {progressFraction !== undefined && <Progress fraction={progressFraction} />}
      </View>
      <Text
        numberOfLines={measures.descLines}
        style={{ ...subtext, marginTop: measures.gapTitleDesc, lineHeight: measures.descLineHeight }}
      >
        {description}
      </Text>
    </View>
  )
}

function Progress({ fraction }: { fraction: number }) {
  const { base, progress, showProgress } = getProgressStyles()
  if (!showProgress) return null
  const bar = { height: s(4), borderRadius: s(2) }
  return (
    <View testID="interactivecard_progress" style={{ ...bar, width: s(72), flexShrink: 1, backgroundColor: base }}>
      <View style={{ ...bar, width: `${fraction * 100}%`, backgroundColor: progress }} />
    </View>
  )
}

type ButtonsProps = { card: Card; actions: CardActions; playHasPreferredFocus?: boolean; playDisabled?: boolean }

export function CardButtons({ card: { styling, inset }, actions, playHasPreferredFocus, playDisabled }: ButtonsProps) {
  const { controlSize, iconClass, buttonsHeight, gapTextButtons } = cardMeasures()
  const { box, color, label } = buttonLook(styling)
  const pill = isPhone()
    ? { paddingLeft: s(12), paddingRight: s(16), gap: s(4) }
    : { paddingLeft: s(10), paddingRight: s(12), gap: s(6) }
  return (
    <View
      testID="interactivecard_buttons_view_container"
      style={{ ...ROW, height: buttonsHeight, marginTop: gapTextButtons, paddingHorizontal: inset }}
    >
      {actions.trailer && (
        <ButtonFrame
          {...a11yProps(['interactivecard', 'preview', 'button'], 'trailer')}
          onPress={actions.trailer}
          style={[box, ROW, pill, { flexShrink: 1, height: buttonsHeight, borderRadius: s(50) }]}
        >
          <Icon icon={faVolumeLow} size={getFontSize(iconClass)} color={color} />
          <Text
            numberOfLines={1}
            style={[label, { flexShrink: 1, fontSize: getFontSize(isPhone() ? 'text-lg' : 'text-base') }]}
          >
            {getTranslation('trailer')}
          </Text>
        </ButtonFrame>
      )}
      <View style={{ flex: 1 }} />
      <TileIconButton
        styling={styling}
        buttonKey="button"
        idParts={['interactivecard', 'play', 'button']}
        labelKey="play"
        icon={faPlay}
        size={controlSize}
        iconSize={iconClass}
        hasPreferredFocus={playHasPreferredFocus}
        disabled={playDisabled}
        onPress={actions.play}
      />
    </View>
  )
}
