import { faShield } from '@fortawesome/free-solid-svg-icons/faShield'
import { useEffect, useState } from 'react'
import { faultText } from '../../../base/app/requests/serviceResponse'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { resetVanityPassword } from '../../../services/account/signInMethods/passwordRequests'
import { FormField } from '../form/Form'
import { useAsyncAction } from '../form/useAsyncAction'
import { useFormWidth } from '../form/useFormWidth'
import { forgotFlowStore } from './forgotFlowStore'
import { FORGOT_PASSWORD_MAX_LENGTH, truncatePassword, validate } from './newPassword'
import { PasswordPage } from './PasswordPage'
import { showPasswordError, showPasswordRequestError } from './requestCode'
import { StartAgainModal } from './StartAgainModal'

export function Forgot_NewPassword() {
  const width = useFormWidth()
  const [password, setPassword] = useState('')
  const [confirmation, setConfirmation] = useState('')
  const [refusalText, setRefusalText] = useState('')
  const { isBusy, run } = useAsyncAction()
  useEffect(() => {
    const { username, code } = forgotFlowStore.getState()
    if (!username || !code) Navigation.replace(ScreenNames.Forgot)
  }, [])

  const submit = () =>
    run(async whileOpen => {
      const errorKey = validate(password, confirmation)
      if (errorKey) return showPasswordError(errorKey)
      const { username, code } = forgotFlowStore.getState()
      const response = await whileOpen(resetVanityPassword(username, code, password))
      if (response.outcome === 'done') Navigation.replace(ScreenNames.Forgot_Success)
      else if (response.isDenied) setRefusalText(faultText(response, { refused: 'forgot_vanity_error_reset_failed' }))
      else showPasswordRequestError(response)
    })

  const field = { label: 'password', icon: faShield, isSecure: true, maxLength: FORGOT_PASSWORD_MAX_LENGTH }
  return (
    <PasswordPage name="forgot_new" title="forgot_vanity_new_password_title">
      <FormField
        {...field}
        name={['forgot_new', 'password']}
        focusKey="fnp-password"
        keyboardFocusUp="fnp-password"
        hasPreferredFocus
        value={password}
        onChangeText={text => setPassword(truncatePassword(text))}
      />
      <FormField
        {...field}
        name={['forgot_new', 'confirm']}
        focusKey="fnp-confirm"
        keyboardFocusUp="fnp-password"
        value={confirmation}
        onChangeText={text => setConfirmation(truncatePassword(text))}
        onSubmit={submit}
      />
      <FormButton
        testID="forgot_new_password_submit_button"
        focusKey="submit-button"
        label="forgot_vanity_reset"
        width={width}
        isLoading={isBusy}
        onPress={submit}
      />
      <FormButton
        testID="forgot_new_password_back_button"
        focusKey="forgot-back"
        label="back"
        width={width}
        onPress={Navigation.goBack}
      />
      {refusalText && <StartAgainModal testID="forgot_new_password_expired_modal_element" reason={refusalText} />}
    </PasswordPage>
  )
}
