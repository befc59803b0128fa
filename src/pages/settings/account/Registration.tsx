import { useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { ButtonSpinner } from '../../../kit/components/buttons/ButtonIcon'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { useSignInButtonStyleId } from '../../../kit/components/buttons/FormButton'
import { Text } from '../../../kit/components/texts/Text'
import { showToast } from '../../../kit/components/toasts/showToast'
import { View } from '../../../kit/focus/primitives'
import { Parental } from '../../../kit/modals/parental/Parental'
import { deleteAccount } from '../../../services/account/deleteAccount'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { HIGHEST_LEVEL } from '../../../services/profiles/parentalLock'
import { SettingsCard } from '../cards/SettingsCard'
import { SettingsPageFrame } from '../cards/SettingsPageFrame'
import { useSettingsTextColor } from '../cards/SettingsRow'

/** Settings page on which the viewer can delete the account. */
export function Registration() {
  const translate = useTranslation()
  const color = useSettingsTextColor()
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
  const { box } = buttonLookById(useSignInButtonStyleId())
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
