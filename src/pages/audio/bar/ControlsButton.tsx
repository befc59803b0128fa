/*
 * Draws one round or boxed icon button of the audio player. The operator's styling, turned into a
 * box by `usePlayerButtonStyling`, takes precedence over the radius and the icon colour that the
 * component has as defaults, and the caller's `style` comes last, so it can override all of the
 * box.
 */
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { isAndroidBased } from '../../../base/app/device/platform'
import { a11yProps } from '../../../base/app/testId'
import { ButtonFrame, type ButtonFrameProps } from '../../../kit/components/buttons/ButtonFrame'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { NativeCastButton } from '../../../kit/components/buttons/NativeCastButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { usePlayerButtonStyling } from '../controls/usePlayerButtonStyling'

export type ControlsButtonProps = Omit<ButtonFrameProps, 'children' | 'elementType' | 'testID'> & {
  icon: IconDefinition
  /** The player's element in the descriptor. */
  styling?: ButtonStyling
  buttonRadius?: number
  buttonPadding?: number
  iconSize?: number
  /** Overrides the icon colour of the button component. */
  fill?: string
  isCastingButton?: boolean
}

/** Text keys of the labels, for buttons whose text key differs from their name. */
const LABEL_KEYS: Partial<Record<string, string>> = { stop: 'stop_playing', cast: 'casting' }

export function ControlsButton(props: ControlsButtonProps) {
  const { icon, styling, buttonRadius, buttonPadding = 0, iconSize = 0, fill, isCastingButton, ...others } = props
  // The accessibility label serves as the button's name: it goes into the test id and, through
  // `LABEL_KEYS`, becomes the text key, so 'stop' is labelled with 'stop_playing' and 'next' with
  // 'next'.
  const { accessibilityLabel: name = 'control', style, ...button } = others
  const box = usePlayerButtonStyling(styling)
  // With an icon of 24 and a padding of 10, the button measures 44. `barParts` adds up the same
  // sum for each button, so both must change together.
  const size = iconSize + 2 * buttonPadding
  return (
    <>
      {isCastingButton && isAndroidBased() && <NativeCastButton />}
      <ButtonFrame
        {...button}
        {...a11yProps(['audio_controls', name, 'button'], LABEL_KEYS[name] ?? name)}
        style={[
          {
            width: size,
            height: size,
            borderRadius: box?.borderRadius ?? buttonRadius,
            borderWidth: box?.borderWidth,
            borderColor: box?.borderColor,
            backgroundColor: box?.backgroundColor || 'black',
            opacity: button.disabled ? 0.5 : 1,
          },
          style,
        ]}
      >
        <Icon icon={icon} size={iconSize} color={fill ?? box?.iconColor ?? 'white'} />
      </ButtonFrame>
    </>
  )
}
