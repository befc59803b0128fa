// Shown when the wallet doesn't cover the chosen option: says how many credits are missing.
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import { isDark } from '../../../kit/styles/colors'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import { withoutRoundingError } from '../../../services/commerce/wallet'
import {
  CoinsIcon,
  OfferDescription,
  OfferDialogFrame,
  OfferTitle,
  PPVCloseButton,
  PPVCloseIcon,
  rowStyle,
  SheetFrame,
  TopRightCorner,
} from './offerComponents'

type Props = { styling: ModalStyle; walletBalance: number; requiredPrice: number; onClose: () => void }

/** A light red for dark dialogs, on which a deep red would be illegible. */
const alertColorOn = ({ background_color }: ModalStyle) => (isDark(background_color) ? '#ff7b72' : '#d01e1e')

export function PPVInsufficientLandscape(props: Props) {
  const { styling, onClose } = props
  return (
    <OfferDialogFrame styling={styling}>
      {isPhone() && (
        <TopRightCorner top={s(10)} right={s(10)}>
          <PPVCloseIcon focusKey="payperview-close-header" onPress={onClose} />
        </TopRightCorner>
      )}
      <View style={{ gap: s(16) }}>
        <DialogTexts>
          <View style={[rowStyle, { gap: s(12) }]}>
            <PPVInsufficientBadge color={alertColorOn(styling)} />
            <OfferTitle styling={styling} textKey="not_enough_credits" style={{ flex: 1 }} />
          </View>
          <OfferDescription styling={styling} textKey="ppv_insufficient_description" />
          <PPVBalanceBreakdown {...props} />
        </DialogTexts>
        {!isPhone() && (
          <FocusGroup focusKey="payperview-group">
            <PPVCloseButton styling={styling} focusKey="payperview-close" hasPreferredFocus onPress={onClose} />
          </FocusGroup>
        )}
      </View>
    </OfferDialogFrame>
  )
}

export function PPVInsufficientPortrait(props: Props) {
  const { styling, onClose } = props
  return (
    <SheetFrame paddingTop={s(20)}>
      <View style={{ alignItems: 'flex-end' }}>
        <PPVCloseIcon focusKey="payperview-close-header" onPress={onClose} />
      </View>
      <DialogTexts>
        <View style={{ alignItems: 'center', textAlign: 'center', marginTop: s(16), marginBottom: s(20) }}>
          <PPVInsufficientBadge color={alertColorOn(styling)} />
          <OfferTitle styling={styling} textKey="not_enough_credits" style={{ marginTop: s(16), marginBottom: s(8) }} />
          <OfferDescription styling={styling} textKey="ppv_insufficient_description" lines={3} />
        </View>
        <PPVBalanceBreakdown {...props} />
      </DialogTexts>
      <FocusGroup focusKey="payperview-group" style={{ marginTop: s(20) }}>
        <PPVCloseButton styling={styling} focusKey="payperview-close" onPress={onClose} />
      </FocusGroup>
    </SheetFrame>
  )
}

const PPVInsufficientBadge = ({ color }: { color: string }) => (
  <View
    testID={testID('payperview', 'insufficient', 'badge')}
    style={[
      rowStyle,
      { justifyContent: 'center', backgroundColor: 'rgba(208,30,30,0.2)' },
      { width: s(56), height: s(56), borderRadius: s(28) },
    ]}
  >
    <Icon icon={faCircleInfo} size={getFontSize('text-2xl')} color={color} />
  </View>
)

function PPVBalanceBreakdown({ styling, walletBalance, requiredPrice }: Props) {
  const { title_color: color, background_color: background } = styling
  const missing = Math.max(0, withoutRoundingError(requiredPrice - walletBalance))
  return (
    <View
      testID={testID('payperview', 'balance', 'breakdown')}
      style={[rowStyle, { paddingHorizontal: s(20), paddingVertical: s(12) }]}
    >
      <Column name="your_balance" value={walletBalance} color={color} background={background} />
      <View style={{ width: 1, height: s(45), backgroundColor: color, opacity: 0.5 }} />
      <Column name="required" value={requiredPrice} color={color} background={background} />
      <Column name="missing" value={missing} color={alertColorOn(styling)} iconColor={alertColorOn(styling)} />
    </View>
  )
}

type ColumnProps = { name: string; value: number; color?: string; background?: string; iconColor?: string }

function Column({ name, value, color, background, iconColor }: ColumnProps) {
  const fontSize = getFontSize('text-base')
  return (
    <View style={{ flex: 1, alignItems: 'center', gap: s(4) }}>
      <Text
        testID={testID('payperview', name, 'label')}
        numberOfLines={1}
        style={{ color, fontSize: getFontSize('text-sm') }}
      >
        {getTranslation(name)}
      </Text>
      <View style={[rowStyle, { gap: s(4) }]}>
        <Text testID={testID('payperview', name, 'value')} style={{ color, fontSize, fontWeight: 600 }}>
          {value}
        </Text>
        <CoinsIcon size={fontSize} background={background} color={iconColor} />
      </View>
    </View>
  )
}
