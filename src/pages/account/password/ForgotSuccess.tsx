import { useEffect } from 'react'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { authStore } from '../../../base/app/stores/authStore'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { resetNavigationTo } from '../../../services/account/startRoute'
import { useFormWidth } from '../form/useFormWidth'
import { forgotFlowStore, useForgotFlowStore } from './forgotFlowStore'
import { PasswordPage } from './PasswordPage'

export function Forgot_Success() {
  const width = useFormWidth()
  const username = useForgotFlowStore(state => state.username)
  useEffect(() => {
    // The sign-in form must not use the old password.
    if (username) authStore.setState({ prefillUsername: username, pass: '', autoLogin: false })
  }, [username])
  useBackAction(leave)
  return (
    <PasswordPage name="forgot_success" title="forgot_vanity_success_title" info="forgot_vanity_success_info">
      <FormButton
        testID="forgot_success_return_button"
        focusKey="submit-button"
        label="forgot_vanity_return_to_login"
        width={width}
        hasPreferredFocus
        onPress={leave}
      />
    </PasswordPage>
  )
}

function leave(): void {
  forgotFlowStore.getState().reset()
  resetNavigationTo(ScreenNames.Login)
}
