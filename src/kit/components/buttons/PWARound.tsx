/*
 * Renders a square or round icon button on a translucent background, with an optional image next
 * to the icon. From the themed look it takes only the corner radius and the text colour, which is
 * adjusted for legibility over images. The background depends on the disabled state instead of the
 * theme.
 */
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { legibleColorOverImages } from '../../styles/pageColors'
import { Image } from '../images/Image'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon, type ButtonIconProps } from './ButtonIcon'
import { type ButtonStyling, buttonLook } from './buttonLook'

type Props = Omit<ButtonFrameProps, 'children' | 'elementType'> &
  ButtonIconProps & {
    styling: ButtonStyling
    /** Text key of the accessibility label. */
    text?: string
    /** URL of an image beside the icon. */
    image?: string
    /**
     * Makes the background transparent in both states; a disabled button is still dimmed.
     */
    noBG?: boolean
    /** With "player", the button is round. */
    context?: 'detail' | 'player'
  }

/** A player control for phones' browsers. */
export const PWARound = memo(function PWARound(props: Props) {
  const { styling, icon, customIcon, isLoading, text, image, noBG, context, accessibilityLabel, style, ...press } =
    props
  const { box, color } = buttonLook(styling)
  // Half of this is the radius in the "player" context, which makes a circle. In other contexts
  // the theme's radius applies.
  const size = s(50)
  const background = press.disabled ? 'rgba(0, 0, 0, 0.15)' : 'rgba(255, 255, 255, 0.1)'
  // Without `accessibilityLabel` and `text`, the accessible name is empty, so a caller should pass
  // one of them.
  return (
    <ButtonFrame
      {...press}
      accessibilityLabel={accessibilityLabel ?? (text ? getTranslation(text) : '')}
      style={[
        {
          flexDirection: 'row',
          width: size,
          height: size,
          borderRadius: context === 'player' ? size / 2 : box.borderRadius,
          backgroundColor: noBG ? 'transparent' : background,
          opacity: press.disabled ? 0.6 : 1,
        },
        style,
      ]}
    >
      <ButtonIcon icon={icon} customIcon={customIcon} isLoading={isLoading} color={legibleColorOverImages(color)} />
      {image && <Image uri={image} contentFit="contain" style={{ width: s(20), height: s(20) }} />}
    </ButtonFrame>
  )
})
