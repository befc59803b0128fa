import { useOrientation } from '../../base/app/layout/windowDimensions'
import { useAppStore } from '../../base/app/stores/appStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { SettingsRow } from '../settings/cards/SettingsRow'

const CONTACTS = [
  ['phone', 'phone_contact', 'support_phone_contact_button', 'support_phone_contact_info_container'],
  ['whatsapp', 'whatsapp_contact', 'support_whatsapp_button', 'support_whatsapp_container'],
  ['email', 'email_contact', 'support_email_button', 'support_email_container'],
  ['website', 'website_contact', 'support_pressable_element_4', 'support_view_container_9'],
] as const

/** Lists the operator's contact details. */
export function SupportScreen() {
  const translate = useTranslation()
  const settings = useAppStore(({ application }) => application.settings) ?? {}
  const isPortrait = useOrientation() === 'portrait'
  const websiteLayout = { stacked: isPortrait, valueNumberOfLines: isPortrait ? 2 : 1 }
  return (
    <SettingsPageFrame name="support" titleKey="support" subtitleKey="support_info" pageType={PageType.SUPPORT}>
      {CONTACTS.map(([contact, labelKey, card, row]) => {
        const value = settings[contact]
        if (!value) return null
        return (
          <SettingsCard key={contact} testID={card} accessibilityLabel={`${translate(labelKey)} ${value}`}>
            <SettingsRow labelKey={labelKey} value={value} testID={row} {...(contact === 'website' && websiteLayout)} />
          </SettingsCard>
        )
      })}
    </SettingsPageFrame>
  )
}
