/*
 * Renders an action button in one of two layouts. The "full-width" and "primary" variants are rows
 * with icon, label, subtitle and progress bar inside the frame. The others are square icon buttons
 * with the label as a caption underneath, and they don't show progress. Both layouts share the
 * look from `actionButtonLook`, the label from `actionLabel` and the same leading icon, which are
 * prepared before the layouts part.
 */
import type { CSSProperties } from 'react'
import { getContentWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { View } from '../../focus/primitives'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon } from './ButtonIcon'
import { ButtonProgress } from './ButtonProgress'
import { actionButtonLook } from './buttonLook'
import { type ActionButtonProps, actionLabel } from './DetailsButton'

type Props = ActionButtonProps &
  Pick<
    ButtonFrameProps,
    | 'disabled'
    | 'onPress'
    | 'focusOptions'
    | 'accessibilityLabel'
    | 'aria-pressed'
    | 'style'
    | 'testID'
    | 'hasPreferredFocus'
  > & {
    /** "full-width" and "primary" have the label inside the button, others below it. */
    variant?: string
  }

/** Unlike in `DetailsButton`, the label can be below the button. */
export const DetailsActionButton = memo(function DetailsActionButton(props: Props) {
  const { variant, styling, buttonKey, text, literalText, subtitle, progress = 0, ...others } = props
  // What remains in `press` goes to the frame unchanged, such as `onPress`, `disabled` and the
  // focus options.
  const { icon, customIcon, isLoading, iconColor, contentColor, style, accessibilityLabel, testID, ...press } = others
  const look = actionButtonLook(styling, buttonKey)
  const label = actionLabel(text, literalText)
  // The label is the fallback name because a caption lies outside the pressable. The default test
  // ID contains the text key, not the translation, so it doesn't depend on the language.
  const named = {
    ...press,
    accessibilityLabel: accessibilityLabel ?? label,
    testID: testID ?? `detail_button_${text ?? ''}`,
  }
  // The icon's own colour wins over the general content colour, which wins over the theme.
  // Captions and subtitles use the theme's colour regardless.
  const color = iconColor ?? contentColor ?? look.color
  const leading = <ButtonIcon icon={icon} customIcon={customIcon} isLoading={isLoading} color={color} />
  const opacity = press.disabled ? 0.6 : 1
  const smallText = { color: look.color, fontSize: getFontSize('text-base'), textAlign: 'center' } as const

  if (variant === 'full-width' || variant === 'primary') {
    // Without a width, "primary" is sized by its content and padding. When a label is visible
    // inside the button, both variants drop the explicit accessibility label, so a caller's
    // `accessibilityLabel` only counts for a button without a label.
    const width = variant === 'full-width' ? getContentWidth('details') : undefined
    return (
      <ButtonFrame
        {...named}
        accessibilityLabel={label ? undefined : accessibilityLabel}
        style={[
          {
            flexDirection: 'row',
            gap: s(5),
            minHeight: s(45),
            width,
            marginBottom: s(6),
            paddingHorizontal: s(20),
            paddingVertical: s(5),
            opacity,
          },
          look.box,
          style,
        ]}
      >
        {leading}
        {(label || subtitle || progress > 0) && (
          <View style={{ alignItems: 'center', flexShrink: 1 }}>
            <Text
              numberOfLines={1}
              style={[look.label, { color: contentColor ?? look.color, fontSize: getFontSize('text-lg') }]}
            >
              {label}
            </Text>
            {subtitle && (
              <Text numberOfLines={1} style={[smallText, { opacity: 0.8 }]}>
                {subtitle}
              </Text>
            )}
            {progress > 0 && (
              <ButtonProgress
                percent={progress}
                height={s(3)}
                track={look.track}
                fill={look.fill}
                style={{ marginTop: s(4), alignSelf: 'stretch' }}
              />
            )}
          </View>
        )}
      </ButtonFrame>
    )
  }

  const isOnTop = variant === 'icon-top'
  // `BUTTON_SIZE` in `BackAndShareRow` repeats the 31 to work out where its row ends, so the two
  // have to change together.
  const size = s(isOnTop ? 31 : 45)
  // Lets taps on the caption reach the button's touch area, which `--caption` extends downwards (touch.css).
  const captionStyle = { ...smallText, marginTop: s(3), pointerEvents: 'none' } as const
  // A caption of a single word gets more width.
  const captionWidth = { maxWidth: s(label?.includes(' ') ? 80 : 95), overflowWrap: 'anywhere' } as const
  // `s` also makes the captions smaller on narrow phones, where the buttons are closer together.
  const caption = isOnTop
    ? captionStyle
    : { ...captionStyle, ...captionWidth, fontSize: Math.min(getFontSize('text-sm'), s(12)) }
  // In the "icon-top" variant, an empty `text` hides the caption even if `literalText` provides a
  // label, which then only names the button. That variant also leaves out the subtitle and is not
  // dimmed when disabled.
  return (
    <View style={{ alignItems: 'center' }}>
      <ButtonFrame
        {...named}
        className="wide-reach"
        style={[
          { width: size, height: size, opacity: isOnTop ? 1 : opacity },
          { '--caption': `${label ? s(16) : 0}px` } as CSSProperties,
          isOnTop || variant === 'icon-secondary' ? look.secondaryBox : look.box,
          style,
        ]}
      >
        {leading}
      </ButtonFrame>
      {label && !(isOnTop && text === '') && (
        <Text numberOfLines={isOnTop ? 1 : 2} style={caption}>
          {label}
        </Text>
      )}
      {subtitle && !isOnTop && <Text style={[caption, { marginTop: 0, opacity: 0.8 }]}>{subtitle}</Text>}
    </View>
  )
})
