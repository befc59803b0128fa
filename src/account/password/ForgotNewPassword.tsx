import { faShield } from '@fortawesome/free-solid-svg-icons/faShield'
import { useEffect, useState } from 'react'
import { faultText } from '../../app/requests/serviceResponse'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { FormButton } from '../../components/buttons/FormButton'
import { FormField } from '../form/Form'
import { useAsyncAction } from '../form/useAsyncAction'
import { useFormWidth } from '../form/useFormWidth'
import { resetVanityPassword } from '../service/signInMethods/passwordRequests'
import { forgotFlowStore } from './forgotFlowStore'
import { cutPassword, FORGOT_PASSWORD_MAX_LENGTH, validate } from './newPassword'
import { PasswordPage } from './PasswordPage'
import { showPasswordError, showPasswordRequestError } from './requestCode'
import { StartAgainModal } from './StartAgainModal'

export function Forgot_NewPassword() {
  const width = useFormWidth()
  const [password, setPassword] = useState('')
  const [confirmation, setConfirmation] = useState('')
  const [refusal, setRefusal] = useState('')
  const { isBusy, run } = useAsyncAction()
  useEffect(() => {
    const { username, code } = forgotFlowStore.getState()
    if (!username || !code) Navigation.replace(ScreenNames.Forgot)
  }, [])

  const submit = () =>
    run(async whileOpen => {
      const fault = validate(password, confirmation)
      if (fault) return showPasswordError(fault)
      const { username, code } = forgotFlowStore.getState()
      const answer = await whileOpen(resetVanityPassword(username, code, password))
      if (answer.outcome === 'done') Navigation.replace(ScreenNames.Forgot_Success)
      else if (answer.isDenied) setRefusal(faultText(answer, { refused: 'forgot_vanity_error_reset_failed' }))
      else showPasswordRequestError(answer)
    })

  const field = { label: 'password', icon: faShield, isSecure: true, maxLength: FORGOT_PASSWORD_MAX_LENGTH }
  return (
    <PasswordPage name="forgot_new" title="forgot_vanity_new_password_title">
      <FormField
        {...field}
        name={['forgot_new', 'password']}
        focusKey="fnp-password"
        next="fnp-password"
        hasPreferredFocus
        value={password}
        onChangeText={text => setPassword(cutPassword(text))}
      />
      <FormField
        {...field}
        name={['forgot_new', 'confirm']}
        focusKey="fnp-confirm"
        next="fnp-password"
        value={confirmation}
        onChangeText={text => setConfirmation(cutPassword(text))}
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
      {refusal && <StartAgainModal testID="forgot_new_password_expired_modal_element" reason={refusal} />}
    </PasswordPage>
  )
}
