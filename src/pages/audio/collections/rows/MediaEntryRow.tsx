// One row in a list of units: image, texts and buttons.
import type { ReactNode } from 'react'
import { isTV, isWeb } from '../../../../base/app/device/platform'
import { isPageZoomed, s } from '../../../../base/app/layout/sizes'
import { a11yProps } from '../../../../base/app/testId'
import type { useRowDownloadState } from '../../../../elements/downloads/useRowDownloadState'
import { Image } from '../../../../kit/components/images/Image'
import { Pressable, type PressableProps } from '../../../../kit/components/Pressable'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { getImageStyles } from '../../../../kit/styles/elementStyles'
import { getFocusStylesWithOverride } from '../../../../kit/styles/focusStyles'
import { getGlobalStyles } from '../../../../kit/styles/globalStyles'
import { pageColors } from '../../../../kit/styles/pageColors'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { RowTexts } from './RowTexts'
import { rowFocusOptions } from './rowFocusOptions'
import { ART_FOCUS_RING_WIDTH_DP, isFlushLeftRow, isTransparentColor, rowArtDims, rowGeometry } from './rowGeometry'
import { TrailingButtons } from './TrailingButtons'

export type MediaEntryRowProps = {
  title: string
  metaLine?: string
  imageUri?: string
  /** A blurred image behind the actual one, for images that don't fill their box. */
  imageBlurUri?: string
  /** Width divided by height of the image's box; 16:9 by default. */
  artAspect?: number
  styling: DetailsStyling
  /**
   * Not called while the row is `disabled`.
   */
  onPlay: () => void
  /**
   * Its presence makes the button appear and, except on televisions, widens the room kept free at
   * the end of the row. The same holds for `onAddToPlaylist`.
   */
  onOptions?: () => void
  onAddToPlaylist?: () => void
  numberPrefix?: number | string
  /** From 0 to 1. */
  progressFraction?: number
  /** The row is dimmed and can't be played, but its buttons still work. */
  disabled?: boolean
  isNowPlaying?: boolean
  initialFocusToken?: PressableProps['hasPreferredFocus']
  /**
   * Without a state, there is no badge.
   */
  downloadState?: ReturnType<typeof useRowDownloadState>
  /**
   * True by default, but the line is drawn just for rows with a transparent background, and not on
   * televisions.
   */
  showSeparator?: boolean
  /** On televisions, the options button isn't stretched to the height of the row. */
  compactOptions?: boolean
  /**
   * Identifies the row in the test ids and labels of its play area, image, texts and buttons.
   */
  idParts: readonly [prefix: string, id: string | number]
  /**
   * Goes into the focus options of the play area and of both buttons.
   */
  index?: number
}

/**
 * On televisions, a row with an image is played through the image alone, which carries the focus
 * ring; in the other cases the whole body is pressable. The trailing buttons are siblings of the
 * body, not children, so they aren't nested in the play button and stay usable while playing is
 * disabled.
 */
export function MediaEntryRow(props: MediaEntryRowProps) {
  const { styling, onPlay, onOptions, onAddToPlaylist, disabled = false, showSeparator = true, idParts } = props
  const { padding, verticalPadding, gap, inset, trailingButton } = rowGeometry()
  const box = getGlobalStyles().getPressable(styling.components?.button_4th?._id)
  // Decides how neighbouring rows are set apart: solid rows get space below them, transparent ones
  // get no space and may get a thin line.
  const isSolid = !isTransparentColor(box.backgroundColor)
  // A zoomed page has no room for both the image and the title.
  const hasArt = Boolean(props.imageUri || props.imageBlurUri) && !isPageZoomed()
  // 0, 1 or 2, depending on which callbacks are given.
  const buttons = [onOptions, onAddToPlaylist].filter(Boolean).length
  // Also part of the separator's left margin, so that the line starts after the image: with a
  // padding of 0, an image 90 wide and a gap of 12, it starts at 102. Without an image, the 90
  // drops out.
  const paddingLeft = isFlushLeftRow(box.backgroundColor) ? 0 : padding
  const radius = box.borderRadius
  // Except on televisions, the buttons lie over the end of the body, which therefore keeps their
  // width free: two buttons of 40 need 80, and long texts would run under them otherwise. On
  // televisions the buttons follow the body in the layout, so a small padding is enough. The body
  // rounds its right corners just where it reaches the row's right edge beneath the buttons.
  const body = {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft,
    paddingRight: !isTV() && buttons > 0 ? buttons * trailingButton : s(4),
    paddingVertical: verticalPadding,
    borderTopLeftRadius: radius,
    borderBottomLeftRadius: radius,
    ...(!isTV() && { borderTopRightRadius: radius, borderBottomRightRadius: radius }),
  } as const
  // Shared by both layouts, so focus, label and handler are the same whether the image or the
  // whole body is the button. A disabled row loses its handler but keeps its focus options.
  const play = {
    ...a11yProps([idParts[0], 'row', 'play', idParts[1]], 'play'),
    'aria-current': props.isNowPlaying,
    hasPreferredFocus: props.initialFocusToken,
    focusOptions: rowFocusOptions('play', props.index),
    onPress: disabled ? undefined : onPlay,
  }
  // `RowTexts` takes the row's own props, and the element is placed in whichever of the two
  // layouts is used.
  const texts = <RowTexts {...props} />
  return (
    <View style={{ paddingHorizontal: inset, paddingBottom: isSolid ? s(isTV() || isWeb() ? 4 : 8) : 0 }}>
      <View
        style={[
          { flexDirection: 'row', alignItems: 'center', opacity: disabled ? 0.5 : 1 },
          box,
          pageColors(box.backgroundColor),
        ]}
      >
        {isTV() && hasArt ? (
          <View style={body}>
            <ArtRing play={play} styling={styling}>
              <Art {...props} />
            </ArtRing>
            {texts}
          </View>
        ) : (
          <Pressable
            {...play}
            // Screen readers use the texts inside as the name of the button.
            accessibilityLabel={undefined}
            className="media-row-play"
            animatorOptions={getFocusStylesWithOverride('Buttons')}
            forbidScaleAnimation
            style={body}
          >
            {hasArt && <Art {...props} />}
            {texts}
          </Pressable>
        )}
        {buttons > 0 && <TrailingButtons {...props} radius={radius} />}
      </View>
      {showSeparator && !isTV() && !isSolid && (
        <View
          style={{
            height: 1,
            marginLeft: paddingLeft + (hasArt ? rowArtDims(props.artAspect).width : 0) + gap,
            backgroundColor: 'rgba(255,255,255,0.12)',
          }}
        />
      )}
    </View>
  )
}

type ArtRingProps = { play: Partial<PressableProps>; styling: DetailsStyling; children: ReactNode }

/** The image of a row on televisions, with a ring that shows the focus. */
function ArtRing({ play, styling, children }: ArtRingProps) {
  // The ring takes the border colour of the focus style, or its background colour if there is no
  // border colour.
  const { borderColor, backgroundColor, duration } = getFocusStylesWithOverride('Buttons').focus
  // Serves as both padding and border width, so the border has its own room around the image. It
  // is added to the radius to keep the curves parallel: a radius of 8 with a ring of 3 gives 11
  // outside.
  const ring = s(ART_FOCUS_RING_WIDTH_DP)
  return (
    <Pressable
      {...play}
      animatorOptions={{ type: 'border', borderColor: borderColor || backgroundColor, borderWidth: ring, duration }}
      style={{ padding: ring, borderRadius: getImageStyles(styling.override?.image).radius + ring }}
    >
      {children}
    </Pressable>
  )
}

/**
 * The blurred image comes first and so lies beneath the actual one, which is fitted in without
 * cropping; in the reverse order it would cover it. The keys make React create a new `Image` when
 * the address changes, so nothing of the earlier one carries over. The box clips both to its
 * rounded corners.
 */
function Art({ imageUri, imageBlurUri, artAspect, styling, idParts: [prefix, id] }: MediaEntryRowProps) {
  const borderRadius = getImageStyles(styling.override?.image).radius
  const fill = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }
  return (
    <View
      testID={`${prefix}_row_art_${id}`}
      style={{
        ...rowArtDims(artAspect),
        flexShrink: 0,
        borderRadius,
        overflow: 'hidden',
        backgroundColor: 'rgba(255,255,255,0.08)',
      }}
    >
      {imageBlurUri && <Image key={imageBlurUri} uri={imageBlurUri} loading="lazy" style={fill} />}
      {imageUri && <Image key={imageUri} uri={imageUri} loading="lazy" contentFit="contain" style={fill} />}
    </View>
  )
}
