// Shares the signed-in account with the television whose code the viewer enters.
import { useCallback, useState } from 'react'
import { isPWA } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import { faultText } from '../../app/requests/serviceResponse'
import { useFocusEffect } from '../../app/routes/page'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { showErrorToast } from '../../app/stores/useErrorToast'
import { useTranslation } from '../../app/texts/useTranslation'
import { FormButton } from '../../components/buttons/FormButton'
import { PlainText } from '../../components/texts/PlainText'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { setFocus } from '../../focus/focus'
import { ActivityIndicator, View } from '../../focus/primitives'
import { usePageTypeReport } from '../../screen/usePageReport'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import { AccountPage } from '../form/AccountPage'
import { useAsyncAction } from '../form/useAsyncAction'
import { accountToShare } from '../service/signInMethods/guestAccount'
import { confirmPairing } from '../service/signInMethods/pairing'
import { resetNavigationTo } from '../service/startRoute'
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
        <PlainText
          testID="code_success_text_label"
          size="text-2xl"
          color={header?.title_color}
          bold={header?.title_bold === true}
        >
          {translate('success_code')}
        </PlainText>
      </AccountPage>
    )
  }
  return (
    <AccountPage name="code">
      {isBusy ? (
        <ActivityIndicator testID="code_activity_indicator" color={ON_PAGE_COLOR} />
      ) : (
        <>
          <PlainText testID="code_title_text_label" size="text-2xl" color={header?.title_color}>
            {translate('enter_code')}
          </PlainText>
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

/** Opens the sign-in form if there is no account to share, for example when the page was opened by its URL. */
function leaveWithoutAccount() {
  const { userId, pass } = accountToShare()
  if (userId && pass) return
  const timer = setTimeout(() => resetNavigationTo(ScreenNames.LoginForConnect), REDIRECT_DELAY_MS)
  return () => clearTimeout(timer)
}
