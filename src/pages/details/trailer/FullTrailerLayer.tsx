// Title and controls over the full trailer.
import type { CSSProperties } from 'react'
import { isBrowser, isTV, isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { usePreventRemount } from '../../../base/app/routes/page'
import { getTranslation } from '../../../base/app/texts/texts'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { Overlay } from '../../../kit/focus/Overlay'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { usePlayerInset } from '../../player/controls/playerInset'
import { withVideoTextColors } from '../../player/videoTextColors'
import { type DetailsStyling, edgeMargin } from '../rows/rowProps'
import { TrailerControls } from './TrailerControls'
import { useTrailerContext } from './TrailerProvider'

export type FullTrailerProps = {
  styling: DetailsStyling
  title: string | undefined
  /** Milliseconds until the controls first slide in. */
  initialAnimationDelay?: number
}

export function FullTrailerLayer({ title, initialAnimationDelay = 0, ...props }: FullTrailerProps) {
  const trailer = useTrailerContext()
  const styling = withVideoTextColors(props.styling)
  const isShown = trailer.store(state => state.trailerControlsShown)
  const inset = usePlayerInset()
  const safe = useSafeAreaInsets()
  usePreventRemount()
  useBackHandler(() => {
    trailer.stopTrailer()
    return true
  }, [trailer])

  const hasPointer = isBrowser() || (isTV() && isWebBased())
  const motion = { '--delay': `${initialAnimationDelay}ms`, '--below': `${s(200)}px` } as CSSProperties
  return (
    <Overlay onError={trailer.stopTrailer}>
      <View
        testID="trailer_controls_view"
        className={isShown ? undefined : 'trailer-idle'}
        style={{ ...StyleSheet.absoluteFill, ...motion, justifyContent: 'flex-end', overflow: 'hidden' }}
        onMouseMove={hasPointer ? trailer.resetControlsTimeout : undefined}
      >
        <View
          testID="controls_backdrop_image_element"
          className="trailer-scrim"
          style={StyleSheet.absoluteFill}
          onClick={hasPointer ? undefined : trailer.hideControls}
        >
          <GradientOverlay type="player-standard" />
          {title && (
            <Text
              testID="trailer_overlay_title_text_label"
              numberOfLines={1}
              style={{
                marginTop: safe.top + edgeMargin('vertical', s(20)),
                marginHorizontal: inset,
                color: styling.texts?.title_color || '#ffffff',
                fontSize: getFontSize('text-2xl'),
              }}
            >
              {title}
            </Text>
          )}
        </View>
        <View
          testID="trailer_controls_view_inner"
          className="trailer-panel"
          style={{ marginHorizontal: inset, marginBottom: safe.bottom + edgeMargin('vertical', s(10)) }}
        >
          <TrailerControls styling={styling} />
        </View>
      </View>
      {/* While the controls are hidden, the video has the focus: OK must show them, not press a button. */}
      {!isShown && (
        <Overlay>
          <View
            className="trailer-idle"
            style={StyleSheet.absoluteFill}
            onMouseMove={hasPointer ? trailer.resetControlsTimeout : undefined}
          >
            <FocusPressable
              testID="trailer_picture"
              accessibilityLabel={title || getTranslation('trailer')}
              focusOptions={{ focusKey: 'trailer-picture', hasPreferredFocus: true }}
              style={StyleSheet.absoluteFill}
              onPress={trailer.resetControlsTimeout}
            />
          </View>
        </Overlay>
      )}
    </Overlay>
  )
}
