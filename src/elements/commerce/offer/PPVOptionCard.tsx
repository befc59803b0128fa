import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { ButtonSpinner } from '../../../kit/components/buttons/ButtonIcon'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import { CoinsIcon, rowStyle } from './offerComponents'

export type CardState = 'ready' | 'paying' | 'paid' | 'disabled'

type Props = {
  styling: ModalStyle
  role: 'rent' | 'buy'
  title: string
  subtitle: string
  price: number
  state: CardState
  hasPreferredFocus: boolean
  style?: Style
  onPress: () => void
}

/** The button that rents or buys an item. */
export function PPVOptionCard({ styling, role, title, subtitle, price, state, style, ...rest }: Props) {
  const { box, color } = buttonLook(styling)
  const fontSize = getFontSize('text-lg')
  return (
    <ButtonFrame
      {...rest}
      testID={`payperview_${role}_button_action`}
      focusOptions={{ focusKey: `payperview-${role}`, guarded: true }}
      style={[
        box,
        rowStyle,
        { paddingHorizontal: s(16), paddingVertical: s(12), opacity: state === 'disabled' ? 0.5 : 1 },
        style,
      ]}
    >
      <View style={{ flex: 1, gap: s(4), marginRight: s(12) }}>
        <Text
          testID={`payperview_${role}_text_label`}
          numberOfLines={1}
          style={{ color, fontSize, fontWeight: 'bold' }}
        >
          {title}
        </Text>
        <Text numberOfLines={2} style={{ color, fontSize: getFontSize('text-sm'), opacity: 0.7 }}>
          {subtitle}
        </Text>
      </View>
      <Text testID={`payperview_${role}_price_label`} style={{ color, fontSize, marginRight: s(8) }}>
        {price}
      </Text>
      {state === 'paying' ? (
        <ButtonSpinner color={color} sizeClass="text-lg" />
      ) : state === 'paid' ? (
        <Icon icon={faCircleCheck} size={fontSize} color={color} />
      ) : (
        <CoinsIcon size={fontSize} background={box.backgroundColor} />
      )}
    </ButtonFrame>
  )
}
