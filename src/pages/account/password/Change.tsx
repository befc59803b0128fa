// Requests an email with a link for changing the password.
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { useEffect, useState } from 'react'
import { faultText } from '../../../base/app/requests/serviceResponse'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { showToast } from '../../../kit/components/toasts/showToast'
import { ActivityIndicator } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { requestPasswordChange } from '../../../services/account/signInMethods/passwordRequests'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType, PageType } from '../../../services/diagnostics/reports/reportTypes'
import { FormField } from '../form/Form'
import { useAsyncAction } from '../form/useAsyncAction'
import { useFormWidth } from '../form/useFormWidth'
import { PasswordPage } from './PasswordPage'

export function Change() {
  const width = useFormWidth()
  const [username, setUsername] = useState(() => authStore.getState().userId)
  const { isBusy, run } = useAsyncAction()
  usePageTypeReport(PageType.FORGOT)
  useEffect(() => Reporting.sendReport('action', { actionType: ActionType.FORGOT_LOGIN }), [])

  const send = () =>
    run(async () => {
      const response = await requestPasswordChange(username)
      if (response.outcome === 'done') showToast('change_password', 'success', { subtitle: 'change_email_send' })
      else showErrorToast(faultText(response))
    })

  return (
    <PasswordPage name="change" title="login_password_change" info="login_password_why_change">
      {isBusy ? (
        <ActivityIndicator testID="change_show_loader_loading_view_container" color={ON_PAGE_COLOR} />
      ) : (
        <>
          <FormField
            name={['change', 'username']}
            focusKey="userid"
            label="userid"
            icon={faUser}
            keyboardFocusUp="submit-button"
            hasPreferredFocus
            value={username}
            onChangeText={setUsername}
            onSubmit={send}
          />
          <FormButton testID="change_button" focusKey="submit-button" label="submit" width={width} onPress={send} />
          <FormButton
            testID="change_back_button"
            focusKey="change-back"
            label="back"
            width={width}
            onPress={() => Navigation.navigate(ScreenNames.Login)}
          />
        </>
      )}
    </PasswordPage>
  )
}
