import { isAndroid, isPhone, isTV, isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { View } from '../../focus/primitives'
import { legibleColorOverImages } from '../../styles/pageColors'
import { Image } from '../images/Image'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon, type ButtonIconProps } from './ButtonIcon'
import { type ButtonStyling, buttonLook } from './buttonLook'
import { getPlayerButtonHeight } from './buttonSizes'
import { NativeCastButton } from './NativeCastButton'
import './RoundPlayerButton.css'

type Props = Omit<ButtonFrameProps, 'children' | 'elementType'> &
  Omit<ButtonIconProps, 'isLoading'> & {
    styling: ButtonStyling
    /** A short text in the button, such as "1.5x". */
    textIcon?: string
    /** URL of an image that replaces the icon. */
    image?: string
    /** Text key of the caption. */
    text?: string
    translatedTitle?: string
    iconColor?: string
    /** Colour of the icon. It takes precedence over `iconColor` and over the colour for casting. */
    color?: string
    casting?: boolean
    customDimension?: number
    noMargin?: boolean
    /** When the caption is visible: "always", "never", or by default only with the focus. */
    textVisibility?: string
  }

/** A round control of a player that can have a caption below. */
export function RoundPlayerButton(props: Props) {
  const { styling, icon, textIcon, image, customIcon, text, translatedTitle, iconColor, color, ...others } = props
  const { casting, customDimension, noMargin, textVisibility, style, ...rest } = others
  const { testID = 'helpers_round_player_button', accessibilityLabel, ...press } = rest
  const size = customDimension || getPlayerButtonHeight()
  const padding = s(isPhone() ? 1 : 3)
  const defaultColor = legibleColorOverImages(iconColor ?? buttonLook(styling).color)
  const title = text ? getTranslation(text) : translatedTitle
  return (
    <View style={{ width: size, marginLeft: noMargin ? 0 : s(8), alignItems: 'center' }}>
      {isAndroid() && text === 'casting' && <NativeCastButton />}
      <ButtonFrame
        {...press}
        elementType="Players"
        testID={`${testID}_action${text ? `-${text}` : ''}`}
        accessibilityLabel={accessibilityLabel ?? [title, textIcon].filter(Boolean).join(' ')}
        style={[
          {
            flexDirection: 'row',
            width: size,
            height: size,
            padding,
            borderRadius: size / 2,
            backgroundColor: 'rgba(255, 255, 255, 0.15)',
            opacity: press.disabled ? 0.5 : 1,
          },
          style,
        ]}
      >
        {textIcon && !customIcon && (
          <Text
            numberOfLines={1}
            style={{ color: defaultColor, fontSize: fittingFontSize(textIcon, size - 2 * padding) }}
          >
            {textIcon}
          </Text>
        )}
        {image && !customIcon ? (
          <Image
            uri={image}
            contentFit="contain"
            testID="helpers_round_player_button_image_element"
            style={{ width: s(12), height: s(12) }}
          />
        ) : (
          <ButtonIcon icon={icon} customIcon={customIcon} color={color ?? (casting ? 'green' : defaultColor)} />
        )}
      </ButtonFrame>
      {title && textVisibility !== 'never' && (
        <View
          testID="buttonicon_text_view_container"
          className={textVisibility === 'always' ? undefined : hidingCaptionClass()}
          style={{
            width: size,
            marginTop: s(4),
            alignItems: 'center',
          }}
        >
          <Text
            numberOfLines={1}
            testID="buttonicon_text_element"
            style={{
              // A caption that is only visible with the focus may extend over the neighbouring buttons.
              maxWidth: textVisibility === 'always' ? size + s(6) : size * 3,
              color: styling.texts?.subtext_color || 'white',
              fontSize: getFontSize('text-sm'),
            }}
          >
            {title}
          </Text>
        </View>
      )}
    </View>
  )
}

/** Reduces the font size of long texts. A digit is a little over half as wide as its font size. */
function fittingFontSize(text: string, width: number): number {
  const size = getFontSize(isPhone() ? 'text-lg' : 'text-base')
  return Math.min(size, width / text.length / 0.58)
}

const hidingCaptionClass = () => (isTV() || isWebBased() ? 'caption-fades' : 'caption-collapses')
