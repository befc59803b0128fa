/*
 * Renders a button of fixed height with icon and label side by side, in the look that
 * `actionButtonLook` finds for the styling and the button key. "primary" is the rich form: it
 * joins the subtitle to the label, can show a play icon and draws progress under the text. Other
 * variants show just the label, or become a square if there is none. The prop types and
 * `actionLabel` are shared with `DetailsActionButton`.
 */
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { View } from '../../focus/primitives'
import type { ButtonKey } from '../../styles/elementStyles'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon, type ButtonIconProps } from './ButtonIcon'
import { ButtonProgress } from './ButtonProgress'
import { actionButtonLook, type ButtonStyling } from './buttonLook'
import { getDetailsButtonHeight } from './buttonSizes'

export type ActionButtonProps = ButtonIconProps & {
  styling: ButtonStyling
  /** The button component that defines the style, if the element has it. */
  buttonKey?: ButtonKey
  /** Text key of the label. */
  text?: string
  /**
   * Used as it is, without translation, and only if `text` is missing or empty.
   */
  literalText?: string
  subtitle?: string
  /** In percent. */
  progress?: number
  iconColor?: string
  contentColor?: string
}

export type DetailsButtonProps = Omit<ButtonFrameProps, 'children' | 'elementType'> &
  ActionButtonProps & {
    /** "primary" also shows the subtitle and the progress; "icon-secondary" has the secondary style. */
    variant?: string
    /**
     * Has an effect only with "primary". An explicit `icon` takes the place of the play icon.
     */
    showPlayIcon?: boolean
    /** Another label that the button has to be wide enough for. */
    reservedLabel?: string
    /**
     * Without it, the bar is as wide as the text column.
     */
    progressWidth?: number
  }

/** The text for the key `text`, or `literalText` if there is no key. */
export const actionLabel = (text: string | undefined, literalText = '') => (text ? getTranslation(text) : literalText)

export const DetailsButton = memo(function DetailsButton(props: DetailsButtonProps) {
  const { variant, styling, buttonKey, text, literalText, subtitle, progress = 0, icon, customIcon, ...others } = props
  const { isLoading, iconColor, contentColor, showPlayIcon, reservedLabel, progressWidth, ...frame } = others
  const { accessibilityLabel, style, ...rest } = frame
  const look = actionButtonLook(styling, buttonKey)
  const height = getDetailsButtonHeight()
  const isWide = variant === 'primary'
  const label = actionLabel(text, literalText)
  // Empty parts are dropped, so "Play" and "S1 E2" give "Play S1 E2", while "Play" alone gets no
  // trailing space. Outside "primary" the subtitle is not visible but is still part of the default
  // accessibility label.
  const fullLabel = [label, subtitle].filter(Boolean).join(' ')
  const shownLabel = isWide ? fullLabel : label
  // Three cases: wide padding for "primary", narrow padding around a label, and a width equal to
  // the height for an icon alone. The label is tested rather than the subtitle because the
  // subtitle isn't drawn in the latter two.
  const shape = isWide ? { paddingHorizontal: s(22) } : label ? { paddingHorizontal: s(10) } : { width: height }
  const textStyle = [look.label, { color: contentColor ?? look.color, fontSize: getFontSize('text-base') }]
  // The reserved label is rendered hidden with zero height, so it widens the text column without
  // making it taller. This keeps the width steady when the label switches between two texts. It
  // needs a visible label or progress, since otherwise the whole column is missing. The spinner
  // keeps the theme's colour even if the icon has its own.
  return (
    <ButtonFrame
      {...rest}
      accessibilityLabel={accessibilityLabel ?? fullLabel}
      style={[
        { flexDirection: 'row', gap: s(5), height, marginRight: s(8), opacity: rest.disabled ? 0.6 : 1, ...shape },
        variant === 'icon-secondary' ? look.secondaryBox : look.box,
        style,
      ]}
    >
      <ButtonIcon
        icon={icon ?? (isWide && showPlayIcon ? faPlay : undefined)}
        customIcon={customIcon}
        isLoading={isLoading}
        color={iconColor ?? contentColor ?? look.color}
        spinnerColor={look.color}
      />
      {(shownLabel || (isWide && progress > 0)) && (
        <View style={{ alignItems: 'center', flexShrink: 1, marginLeft: isWide && showPlayIcon ? s(6) : 0 }}>
          <Text numberOfLines={1} style={textStyle}>
            {shownLabel}
          </Text>
          {reservedLabel && (
            <Text style={[textStyle, { height: 0, visibility: 'hidden', whiteSpace: 'nowrap' }]}>{reservedLabel}</Text>
          )}
          {isWide && progress > 0 && (
            <ButtonProgress
              percent={progress}
              height={s(2)}
              track={look.track}
              fill={look.fill}
              style={{ marginTop: s(2), width: progressWidth ?? '100%' }}
            />
          )}
        </View>
      )}
    </ButtonFrame>
  )
})
