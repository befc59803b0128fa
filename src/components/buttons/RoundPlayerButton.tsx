import { isAndroid, isPhone, isTV, isWebBased } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { View } from '../../focus/primitives'
import { legibleOverPictures } from '../../styles/pageColors'
import { Image } from '../images/Image'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon, type ButtonIconProps } from './ButtonIcon'
import { type ButtonStyling, buttonLook } from './buttonLook'
import { getPlayerButtonHeight } from './buttonSizes'
import { NativeCastButton } from './NativeCastButton'
import './RoundPlayerButton.css'

type Props = Omit<ButtonFrameProps, 'children' | 'elementType' | 'accessibilityLabel'> &
  Omit<ButtonIconProps, 'isLoading'> & {
    styling: ButtonStyling
    /** Stands before the icon: the speed of playback. */
    textIcon?: string
    /** The address of a picture that takes the icon's place. */
    image?: string
    /** The key of its caption. */
    text?: string
    translatedTitle?: string
    iconColor?: string
    /** The icon's, before every other rule. */
    color?: string
    casting?: boolean
    customDimension?: number
    noMargin?: boolean
    /** "always", "never", or else while it has the focus. */
    textVisibility?: string
  }

/** A round control of a player, with its caption below. */
export function RoundPlayerButton(props: Props) {
  const { styling, icon, textIcon, image, customIcon, text, translatedTitle, iconColor, color, ...others } = props
  const { casting, customDimension, noMargin, textVisibility, style, ...rest } = others
  const { testID = 'helpers_round_player_button', ...press } = rest
  const edge = customDimension || getPlayerButtonHeight()
  const padding = s(isPhone() ? 1 : 3)
  const ownColor = legibleOverPictures(iconColor ?? buttonLook(styling).color)
  const title = text ? getTranslation(text) : translatedTitle
  return (
    <View style={{ width: edge, marginLeft: noMargin ? 0 : s(8), alignItems: 'center' }}>
      {isAndroid() && text === 'casting' && <NativeCastButton />}
      <ButtonFrame
        {...press}
        elementType="Players"
        testID={`${testID}_action${text ? `-${text}` : ''}`}
        accessibilityLabel={[title, textIcon].filter(Boolean).join(' ')}
        style={[
          {
            flexDirection: 'row',
            width: edge,
            height: edge,
            padding,
            borderRadius: edge / 2,
            backgroundColor: 'rgba(255, 255, 255, 0.15)',
            opacity: press.disabled ? 0.5 : 1,
          },
          style,
        ]}
      >
        {textIcon && !customIcon && (
          <Text numberOfLines={1} style={{ color: ownColor, fontSize: fittingSize(textIcon, edge - 2 * padding) }}>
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
          <ButtonIcon icon={icon} customIcon={customIcon} color={color ?? (casting ? 'green' : ownColor)} />
        )}
      </ButtonFrame>
      {title && textVisibility !== 'never' && (
        <View
          testID="buttonicon_text_view_container"
          className={textVisibility === 'always' ? undefined : hidingCaption()}
          style={{
            width: edge,
            marginTop: s(4),
            alignItems: 'center',
          }}
        >
          <Text
            numberOfLines={1}
            testID="buttonicon_text_element"
            style={{
              // A caption that is alone has room on both sides.
              maxWidth: textVisibility === 'always' ? edge + s(6) : edge * 3,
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

/** A digit is a little over half as wide as it is high. */
function fittingSize(text: string, width: number): number {
  const size = getFontSize(isPhone() ? 'text-lg' : 'text-base')
  return Math.min(size, width / text.length / 0.58)
}

/** Rows of televisions and browsers keep room for captions, so that nothing moves with the focus. */
const hidingCaption = () => (isTV() || isWebBased() ? 'caption-fades' : 'caption-goes')
