import { useState } from 'react'
import { deleteAccount } from '../../account/service/deleteAccount'
import { isPhone } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { getRealWidth, s } from '../../app/layout/sizes'
import { useAppStore } from '../../app/stores/appStore'
import { useTranslation } from '../../app/texts/useTranslation'
import { ButtonFrame } from '../../components/buttons/ButtonFrame'
import { ButtonSpinner } from '../../components/buttons/ButtonIcon'
import { buttonLookById } from '../../components/buttons/buttonLook'
import { useSignInButtonId } from '../../components/buttons/FormButton'
import { Text } from '../../components/texts/Text'
import { showToast } from '../../components/toasts/showToast'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { View } from '../../focus/primitives'
import { Parental } from '../../modals/parental/Parental'
import { HIGHEST_LEVEL } from '../../profiles/service/parentalLock'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'
import { useSettingsColor } from '../settings/cards/SettingsRow'

/** Settings page on which the viewer can delete the account. */
export function Registration() {
  const translate = useTranslation()
  const color = useSettingsColor()
  const [isPinDialogOpen, setPinDialogOpen] = useState(false)
  const [isBusy, setBusy] = useState(false)

  const onApproved = async () => {
    setPinDialogOpen(false)
    setBusy(true)
    const error = await deleteAccount()
    setBusy(false)
    if (error) showToast(error, 'error')
  }

  return (
    <SettingsPageFrame
      name="registration"
      headingID="registration_your_registration_view_container"
      titleKey="your_registration"
      subtitleKey="registration_info"
      pageType={PageType.SUBINFO}
    >
      {isPinDialogOpen && (
        <Parental
          translation="pin_delete_account"
          level={HIGHEST_LEVEL}
          setParentalApproved={() => void onApproved()}
          setShowParental={setPinDialogOpen}
        />
      )}
      <SettingsCard testID="registration_pressable_element" accessibilityLabel={translate('delete_info')}>
        <Text testID="registration_delete_info_text_label" style={{ color, fontSize: getFontSize('text-sm') }}>
          {translate('delete_info')}
        </Text>
      </SettingsCard>
      <DeleteButton isBusy={isBusy} onPress={() => setPinDialogOpen(true)} />
    </SettingsPageFrame>
  )
}

function DeleteButton({ isBusy, onPress }: { isBusy: boolean; onPress: () => void }) {
  const label = useTranslation()('delete_your_account')
  const { box } = buttonLookById(useSignInButtonId())
  const registration = useAppStore(({ application }) => application.authentication?.registration?.components?.button)
  return (
    <View testID="registration_delete_account_button_view_container" style={{ alignItems: 'center', marginTop: s(8) }}>
      <ButtonFrame
        testID="registration_delete_account_button_action"
        accessibilityLabel={label}
        onPress={onPress}
        style={[
          box,
          { width: getRealWidth() * (isPhone() ? 0.8 : 0.3), height: s(35), backgroundColor: 'crimson' },
          { flexDirection: 'row', gap: s(8) },
        ]}
      >
        {isBusy && <ButtonSpinner color={buttonLookById(registration?._id).color} sizeClass="text-base" />}
        <Text
          testID="registration_delete_account_text_label"
          style={{ color: 'white', fontSize: getFontSize('text-base') }}
        >
          {label}
        </Text>
      </ButtonFrame>
    </View>
  )
}
