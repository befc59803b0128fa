// The first page of a password reset: requests a code for the entered user name.
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { useEffect, useState } from 'react'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { backToLogin } from '../../../services/account/startRoute'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType, PageType } from '../../../services/diagnostics/reports/reportTypes'
import { FormField } from '../form/Form'
import { useAsyncAction } from '../form/useAsyncAction'
import { useFormWidth } from '../form/useFormWidth'
import { forgotFlowStore } from './forgotFlowStore'
import { PasswordPage } from './PasswordPage'
import { requestCode } from './requestCode'

export function Forgot() {
  const width = useFormWidth()
  const [username, setUsername] = useState('')
  const { isBusy, run } = useAsyncAction()
  usePageTypeReport(PageType.FORGOT)
  useEffect(() => {
    forgotFlowStore.getState().reset()
    Reporting.sendReport('action', { actionType: ActionType.FORGOT_LOGIN })
  }, [])
  useBackAction(backToLogin)

  const sendCode = () =>
    run(async whileOpen => {
      if (!username || !(await whileOpen(requestCode(username)))) return
      forgotFlowStore.getState().setUsername(username)
      Navigation.push(ScreenNames.Forgot_Code)
    })

  return (
    <PasswordPage name="forgot" title="forgot_vanity_title">
      <FormField
        name={['forgot', 'username']}
        focusKey="userid"
        label="userid"
        icon={faUser}
        keyboardFocusUp="userid"
        hasPreferredFocus
        value={username}
        onChangeText={setUsername}
        onSubmit={sendCode}
      />
      <FormButton
        testID="forgot_submit_button"
        focusKey="submit-button"
        label="forgot_vanity_send_code"
        width={width}
        isLoading={isBusy}
        onPress={sendCode}
      />
      <FormButton testID="forgot_back_button" focusKey="forgot-back" label="back" width={width} onPress={backToLogin} />
    </PasswordPage>
  )
}
