// Components that the offer and the message about missing credits have in common.
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins'
import type { ReactNode } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getLandscapeModeHeight, getLandscapeModeWidth, s } from '../../../base/app/layout/sizes'
import { appStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { xmark } from '../../../kit/components/icons/glyphs'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import { legibleColorOn } from '../../../kit/styles/contrast'
import type { ModalStyle } from '../../../kit/styles/globalStyles'

export const rowStyle = { flexDirection: 'row', alignItems: 'center' } as const

/** The theme's icon colour, or another one if that is illegible on the background. */
const iconColor = (background = '') =>
  legibleColorOn(background, appStore.getState().application.theme?.icons?.background || '#ffffff')

type CoinsProps = { size: number; background?: string; color?: string }

export const CoinsIcon = ({ size, background, color = iconColor(background) }: CoinsProps) => (
  <Icon icon={faCoins} size={size} color={color} label={getTranslation('credits')} />
)

export function OfferDialogFrame({ styling, children }: { styling: ModalStyle; children: ReactNode }) {
  const size = isPhone()
    ? { width: 0.6 * getLandscapeModeWidth(), maxWidth: '94vw', maxHeight: 0.9 * getLandscapeModeHeight() }
    : { width: s(541), maxWidth: '94vw', maxHeight: '96vh' }
  const look = {
    backgroundColor: styling.background_color,
    borderColor: styling.border_color,
    borderWidth: styling.border_width,
    borderRadius: s(styling.border_radius ?? 0),
  }
  return (
    <View testID="payperview_modal_view_container" style={[size, look, { padding: s(16), overflow: 'hidden auto' }]}>
      {children}
    </View>
  )
}

export const SheetFrame = ({ paddingTop, children }: { paddingTop: number; children: ReactNode }) => (
  <View testID="payperview_modal_view_container" style={{ padding: s(16), paddingTop }}>
    {children}
  </View>
)

export const TopRightCorner = ({ top, right, children }: { top: number; right: number; children: ReactNode }) => (
  <View style={[rowStyle, { position: 'absolute', top, right, zIndex: 1, gap: s(10) }]}>{children}</View>
)

type TextProps = { styling: ModalStyle; textKey: string; style?: Style }

export const OfferTitle = ({ styling, textKey, style }: TextProps) => (
  <Text
    numberOfLines={2}
    style={[{ color: styling.title_color, fontSize: getFontSize('text-xl'), fontWeight: 'bold' }, style]}
  >
    {getTranslation(textKey)}
  </Text>
)

export const OfferDescription = ({ styling, textKey, lines, style }: TextProps & { lines?: number }) => (
  <Text numberOfLines={lines} style={[{ color: styling.subtext_color, fontSize: getFontSize('text-base') }, style]}>
    {getTranslation(textKey)}
  </Text>
)

type CloseProps = { onPress: () => void; focusKey: string }

export function PPVCloseButton(props: CloseProps & { styling: ModalStyle; hasPreferredFocus?: boolean }) {
  const { styling, onPress, focusKey, hasPreferredFocus } = props
  const { box, label } = buttonLook(styling)
  return (
    <ButtonFrame
      {...a11yProps(['payperview', 'close', 'button'], 'close')}
      onPress={onPress}
      focusOptions={{ focusKey }}
      hasPreferredFocus={hasPreferredFocus}
      style={[box, { height: s(40), paddingHorizontal: s(10) }]}
    >
      <Text numberOfLines={1} style={[label, { fontSize: getFontSize('text-base') }]}>
        {getTranslation('close')}
      </Text>
    </ButtonFrame>
  )
}

const CLOSE_BACKGROUND = '#222222'

export const PPVCloseIcon = ({ onPress, focusKey }: CloseProps) => (
  <ButtonFrame
    {...a11yProps(['payperview', 'close', 'icon'], 'close')}
    onPress={onPress}
    focusOptions={{ focusKey }}
    style={{ width: s(32), height: s(32), borderRadius: s(16), backgroundColor: CLOSE_BACKGROUND }}
  >
    <Icon icon={xmark} size={getFontSize('text-lg')} color={iconColor(CLOSE_BACKGROUND)} />
  </ButtonFrame>
)
