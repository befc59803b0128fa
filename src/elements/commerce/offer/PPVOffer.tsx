// The options of an offer, with their prices.
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { faCircleExclamation } from '@fortawesome/free-solid-svg-icons/faCircleExclamation'
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { Icon } from '../../../kit/components/icons/Icon'
import { LiveRegion } from '../../../kit/components/texts/LiveRegion'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import type { RentalRule } from '../../../services/commerce/recordEntitlement'
import { accessPeriodText } from '../../../services/commerce/remainingAccess'
import type { TransactionType } from '../../../services/commerce/transaction'
import {
  OfferDescription,
  OfferDialogFrame,
  OfferTitle,
  PPVCloseButton,
  PPVCloseIcon,
  rowStyle,
  SheetFrame,
  TopRightCorner,
} from './offerComponents'
import { PPVHeader, PPVWalletBadge } from './PPVHeader'
import { type CardState, PPVOptionCard } from './PPVOptionCard'
import type { PayPerViewState, PurchaseAttempt } from './usePayPerView'

type Props = PayPerViewState & {
  styling: ModalStyle
  data: ContentItem
  type?: string
  showWalletBadge: boolean
  onClose: () => void
}

export function PPVOfferLandscape(props: Props) {
  const { styling, showWalletBadge, onClose } = props
  const badge = showWalletBadge && <PPVWalletBadge {...props} />
  return (
    <OfferDialogFrame styling={styling}>
      <DialogTexts>
        <PPVHeader {...props}>
          {isPhone() ? (
            // The close button is in the header's row, so that a long title can't run under it.
            <View style={[rowStyle, { alignSelf: 'flex-start', gap: s(8), marginTop: -s(6), marginRight: -s(6) }]}>
              {badge}
              <PPVCloseIcon focusKey="payperview-close-header" onPress={onClose} />
            </View>
          ) : (
            badge
          )}
        </PPVHeader>
        <Invitation styling={styling} marginTop={s(16)} />
      </DialogTexts>
      <Options {...props} direction="row" marginTop={s(16)} />
      {!isPhone() && (
        <View style={{ marginTop: s(12) }}>
          <PPVCloseButton styling={styling} focusKey="payperview-close" onPress={onClose} />
        </View>
      )}
      <OutcomeLine {...props} marginTop={s(12)} />
    </OfferDialogFrame>
  )
}

export function PPVOfferPortrait(props: Props) {
  const { styling, showWalletBadge, onClose } = props
  return (
    <SheetFrame paddingTop={s(44)}>
      <TopRightCorner top={0} right={s(16)}>
        {showWalletBadge && <PPVWalletBadge {...props} />}
        <PPVCloseIcon focusKey="payperview-close" onPress={onClose} />
      </TopRightCorner>
      <DialogTexts>
        <PPVHeader {...props} />
        <Invitation styling={styling} marginTop={s(24)} />
      </DialogTexts>
      <Options {...props} direction="column" marginTop={s(20)} />
      <OutcomeLine {...props} marginTop={s(16)} />
    </SheetFrame>
  )
}

const Invitation = ({ styling, marginTop }: { styling: ModalStyle; marginTop: number }) => (
  <View style={{ marginTop, gap: s(8) }}>
    <OfferTitle styling={styling} textKey="ppv_get_access_title" />
    <OfferDescription styling={styling} textKey="ppv_get_access_description" lines={3} />
  </View>
)

function rentalPeriod(rule: RentalRule): string {
  const period = accessPeriodText(rule?.access_length, rule?.access_type)
  return period ? `${getTranslation('ppv_rent_subtitle_prefix')} ${period}` : getTranslation('ppv_rent_subtitle')
}

function cardState({ kind, chosen }: PurchaseAttempt, option: TransactionType): CardState {
  if (kind === 'open') return 'ready'
  if (chosen !== option || kind === 'refused') return 'disabled'
  return kind === 'paid' ? 'paid' : 'paying'
}

function Options(props: Props & { direction: 'row' | 'column'; marginTop: number }) {
  const { styling, rule, displayName, attempt, submit, direction, marginTop } = props
  const options = [
    { role: 'rent', option: 'rental', price: props.rentPrice, subtitle: rentalPeriod(rule) },
    { role: 'buy', option: 'purchase', price: props.purchasePrice, subtitle: getTranslation('ppv_buy_subtitle') },
  ] as const
  return (
    <FocusGroup
      focusKey="payperview-group"
      style={{ flexDirection: direction, flexWrap: 'wrap', gap: s(12), marginTop }}
    >
      {options
        .filter(({ price }) => price > 0)
        .map(({ option, ...card }, index) => (
          <PPVOptionCard
            key={option}
            {...card}
            styling={styling}
            title={[card.role, displayName].filter(Boolean).map(getTranslation).join(' ')}
            state={cardState(attempt, option)}
            hasPreferredFocus={index === 0}
            // In a narrow dialog, the cards wrap.
            style={direction === 'row' && { flexGrow: 1, flexBasis: s(180) }}
            onPress={() => submit(option)}
          />
        ))}
    </FocusGroup>
  )
}

const PAID = { icon: faCircleCheck, color: 'mediumseagreen' }
const UNCONFIRMED = { icon: faClock, color: 'orange' }
const FAILED = { icon: faCircleExclamation, color: 'crimson' }

function OutcomeLine({ styling, attempt, marginTop }: Props & { marginTop: number }) {
  if (attempt.kind === 'insufficient') return null
  const mark = attempt.kind === 'paid' ? PAID : attempt.kind === 'unconfirmed' ? UNCONFIRMED : FAILED
  return (
    <LiveRegion>
      {attempt.text && (
        <View testID="payperview_result" style={[rowStyle, { justifyContent: 'center', gap: s(6), marginTop }]}>
          <Icon {...mark} size={getFontSize('text-base')} />
          <Text
            style={{ flexShrink: 1, color: styling.title_color, fontSize: getFontSize('text-sm'), textAlign: 'center' }}
          >
            {attempt.text}
          </Text>
        </View>
      )}
    </LiveRegion>
  )
}
