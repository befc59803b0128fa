import { useEffect } from 'react'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { useAuthStore } from '../../base/app/stores/authStore'
import { formatUnixDate } from '../../base/app/texts/formatUnixDate'
import { toLocalizedUpperCase } from '../../base/app/texts/toLocalizedUpperCase'
import { translateServiceTerm } from '../../base/app/texts/translateServiceTerm'
import { useTranslation } from '../../base/app/texts/useTranslation'
import type { AccountUser } from '../../base/schemas/account'
import { SlidingText } from '../../kit/components/texts/SlidingText'
import { View } from '../../kit/focus/primitives'
import { refreshAccountData } from '../../services/account/refreshAccountData'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { SettingsRow, SettingsSectionTitle, useSettingsTextColor } from '../settings/cards/SettingsRow'
import { SupportedDevicesCard } from './SupportedDevicesCard'

/** Settings page about the subscription: the customer, the plans, the services and the supported devices. */
export function SubscriptionScreen() {
  const user = useAuthStore(state => state.user)
  useEffect(() => void refreshAccountData(), [])
  return (
    <SettingsPageFrame
      name="subscription"
      titleKey="your_subscription"
      subtitleKey="subscription_info"
      pageType={PageType.SUBINFO}
    >
      {user?.customer && <Customer customer={user.customer} />}
      <BasePlan user={user} />
      {(user?.extra_products?.length ?? 0) > 0 && <ExtraPlans user={user} />}
      <Services />
      <SupportedDevicesCard />
    </SettingsPageFrame>
  )
}

function Customer({ customer }: { customer: NonNullable<AccountUser['customer']> }) {
  const translate = useTranslation()
  const userId = useAuthStore(state => state.userId)
  const { first_name, last_name, email = '', phone = '' } = customer
  const label = [translate('your_information'), translate('userid'), userId, translate('first_name'), first_name]
  return (
    <SettingsCard
      testID="subscription_pressable_element"
      accessibilityLabel={[...label, translate('last_name'), last_name].join(' ')}
    >
      <SettingsSectionTitle titleKey="your_information" testID="subscription_text_label_3" />
      <SettingsRow labelKey="userid" value={userId} testID="subscription_view_container_4" />
      <SettingsRow labelKey="first_name" value={first_name} testID="subscription_view_container_5" />
      <SettingsRow labelKey="last_name" value={last_name} testID="subscription_view_container_6" />
      <SettingsRow labelKey="email" value={email} testID="subscription_view_container_7" />
      <SettingsRow labelKey="phone" value={phone} testID="subscription_view_container_8" />
    </SettingsCard>
  )
}

type PlanProps = { user: AccountUser | null }

function statusText({ status = '' }: Partial<AccountUser>): string {
  const text = translateServiceTerm(status)
  return toLocalizedUpperCase(text.charAt(0)) + text.slice(1)
}
const expiryText = ({ expire }: Partial<AccountUser>) => (expire ? formatUnixDate(expire, 'llll') : '')

function BasePlan({ user }: PlanProps) {
  const translate = useTranslation()
  const name = useAppStore(({ product }) => product?.name)
  const color = useSettingsTextColor()
  const [status, expiry] = [statusText(user ?? {}), expiryText(user ?? {})]
  const facts = [translate('product_name'), name, translate('status'), status, translate('expires'), expiry]
  return (
    <SettingsCard
      testID="subscription_base_plan_button"
      accessibilityLabel={[translate('base_subscription'), ...facts].join(' ')}
    >
      <SettingsSectionTitle titleKey="base_subscription" testID="subscription_text_label_14" />
      <SettingsRow labelKey="product_name" value={name} testID="subscription_view_container_10" />
      <SettingsRow labelKey="status" value={status} testID="subscription_view_container_11" />
      <SettingsRow
        labelKey="expires"
        testID="subscription_view_container_12"
        value={
          <View style={{ maxWidth: '50%' }}>
            <SlidingText duration={10_000} style={{ color, fontSize: getFontSize('text-sm') }}>
              {expiry}
            </SlidingText>
          </View>
        }
      />
    </SettingsCard>
  )
}

/** Extra plans have the status and the end date of the account. */
function ExtraPlans({ user }: PlanProps) {
  const translate = useTranslation()
  const names = (user?.extra_products ?? []).map(({ product }) => product?.name ?? '')
  return (
    <SettingsCard
      testID="subscription_addon_plans_button"
      accessibilityLabel={`${translate('extra_subscriptions')} ${names.map(name => `${name} `).join(',')}`}
    >
      <SettingsSectionTitle titleKey="extra_subscriptions" testID="subscription_text_label_21" />
      {names.map((name, index) => (
        <View key={index} testID="subscription_view_container_14" style={{ marginBottom: s(10) }}>
          <SettingsRow labelKey="product_name" value={name} />
          <SettingsRow labelKey="status" value={statusText(user ?? {})} />
          <SettingsRow labelKey="expires" value={expiryText(user ?? {})} />
        </View>
      ))}
    </SettingsCard>
  )
}

function Services() {
  const translate = useTranslation()
  const services = useAppStore(({ product }) => product?.services)
  // Ignores a list, which a product file may have here instead of a record.
  const recordings = Array.isArray(services?.recordings) ? undefined : services?.recordings
  if (!recordings && !services?.catchuptv && !services?.pausetv) return null
  const hours = recordings && `${recordings.hours ?? ''} ${translate('hours')}`
  const enabled = translate('enabled')
  return (
    <SettingsCard
      testID="subscription_pressable_element_4"
      accessibilityLabel={[translate('your_services'), translate('recording'), hours].filter(Boolean).join(' ')}
    >
      <SettingsSectionTitle titleKey="your_services" testID="subscription_text_label_28" />
      {recordings?.recordings && (
        <SettingsRow labelKey="recording" value={hours} testID="subscription_view_container_19" />
      )}
      {services?.catchuptv && <SettingsRow labelKey="replay" value={enabled} testID="subscription_view_container_20" />}
      {services?.pausetv && <SettingsRow labelKey="pausetv" value={enabled} testID="subscription_view_container_21" />}
    </SettingsCard>
  )
}
