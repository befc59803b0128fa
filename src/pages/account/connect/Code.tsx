// Shares the signed-in account with the television whose code the viewer enters.
import { useCallback, useState } from 'react'
import { isPWA } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { faultText } from '../../../base/app/requests/serviceResponse'
import { useFocusEffect } from '../../../base/app/routes/page'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { setFocus } from '../../../kit/focus/focus'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { accountToShare } from '../../../services/account/signInMethods/guestAccount'
import { confirmPairing } from '../../../services/account/signInMethods/pairing'
import { resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { AccountPage } from '../form/AccountPage'
import { useAsyncAction } from '../form/useAsyncAction'
import { CodeField } from './CodeField'

const REDIRECT_DELAY_MS = 1000
const SUBMIT = 'submit-button'

export function Code() {
  const translate = useTranslation()
  const { header, components } = useAppStore(state => state.application.authentication?.connect) ?? {}
  const width = useRealDimensions().width * (isPWA() ? 0.8 : 0.33)
  const [value, setValue] = useState('')
  const [isConfirmed, setConfirmed] = useState(false)
  const { isBusy, run } = useAsyncAction()
  usePageTypeReport(PageType.CODE)
  useFocusEffect(useCallback(leaveWithoutAccount, []))

  const checkCode = () =>
    run(async whileOpen => {
      const response = await whileOpen(confirmPairing(value, authStore.getState()))
      if (response.outcome === 'done') return setConfirmed(true)
      // The entered code stays in the field unless the service has found it wrong.
      if (response.isDenied) setValue('')
      showErrorToast(faultText(response, response.isDenied ? { refused: 'error_code' } : {}))
    })

  if (isConfirmed) {
    return (
      <AccountPage name="code">
        <CentredText
          testID="code_success_text_label"
          size="text-2xl"
          color={header?.title_color}
          bold={header?.title_bold === true}
        >
          {translate('success_code')}
        </CentredText>
      </AccountPage>
    )
  }
  return (
    <AccountPage name="code">
      {isBusy ? (
        <ActivityIndicator testID="code_activity_indicator" color={ON_PAGE_COLOR} />
      ) : (
        <>
          <CentredText testID="code_title_text_label" size="text-2xl" color={header?.title_color}>
            {translate('enter_code')}
          </CentredText>
          <View style={{ marginVertical: s(24) }}>
            <CodeField value={value} onChangeText={setValue} onFull={() => setFocus(SUBMIT)} onSubmit={checkCode} />
          </View>
          <FormButton
            testID="code_button"
            focusKey={SUBMIT}
            label="submit"
            width={width}
            buttonId={components?.button?._id}
            onPress={checkCode}
          />
        </>
      )}
    </AccountPage>
  )
}

/** Opens the sign-in page if there is no account to share. */
function leaveWithoutAccount() {
  const { userId, pass } = accountToShare()
  if (userId && pass) return
  const timer = setTimeout(() => resetNavigationTo(ScreenNames.LoginForConnect), REDIRECT_DELAY_MS)
  return () => clearTimeout(timer)
}
