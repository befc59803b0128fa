// The page on which the viewer enters the code that the service has sent.
import { useEffect, useState } from 'react'
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { isPhone } from '../../../base/app/device/platform'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { ParentalPinField, PIN_FOCUS_KEY } from '../../../kit/components/typing/ParentalPinField'
import { setFocus } from '../../../kit/focus/focus'
import { View } from '../../../kit/focus/primitives'
import { verifyVanityCode } from '../../../services/account/signInMethods/passwordRequests'
import { useAsyncAction } from '../form/useAsyncAction'
import { useFormWidth } from '../form/useFormWidth'
import { forgotFlowStore, useForgotFlowStore } from './forgotFlowStore'
import { PasswordPage } from './PasswordPage'
import { requestCode, showPasswordRequestError } from './requestCode'
import { StartAgainModal } from './StartAgainModal'

const FORGOT_CODE_LENGTH = 6
const FORGOT_MAX_CODE_ATTEMPTS = 3
const FORGOT_RESEND_DELAY_MS = 30_000

export function Forgot_Code() {
  const translate = useTranslation()
  const width = useFormWidth()
  const fieldWidth = useRealDimensions().width * (isPhone() ? 0.8 : 0.5)
  const username = useForgotFlowStore(state => state.username)
  const [typed, setTyped] = useState('')
  const [isOutOfAttempts, setOutOfAttempts] = useState(false)
  const verifying = useAsyncAction()
  const resending = useAsyncAction()
  const secondsLeft = useSecondsToResend()
  useEffect(() => {
    if (!forgotFlowStore.getState().username) Navigation.replace(ScreenNames.Forgot)
  }, [])
  useFocusEffectBackHandler(() => isOutOfAttempts, [isOutOfAttempts])

  const code = typed.replace(/\D/g, '')
  const verify = () =>
    verifying.run(async whileOpen => {
      if (code.length !== FORGOT_CODE_LENGTH) return
      const response = await whileOpen(verifyVanityCode(username, code))
      const flow = forgotFlowStore.getState()
      if (response.outcome === 'done') {
        flow.setCode(code)
        return Navigation.push(ScreenNames.Forgot_NewPassword)
      }
      if (!response.isDenied) return showPasswordRequestError(response)
      flow.incrementAttempts()
      if (forgotFlowStore.getState().attempts >= FORGOT_MAX_CODE_ATTEMPTS) return setOutOfAttempts(true)
      showPasswordRequestError(response, { refused: 'forgot_vanity_error_wrong_code' })
      setTyped('')
      setFocus(PIN_FOCUS_KEY)
    })
  const resend = () =>
    resending.run(async whileOpen => {
      if (secondsLeft > 0 || !(await whileOpen(requestCode(username)))) return
      forgotFlowStore.getState().resetAttempts()
      setTyped('')
    })

  return (
    <PasswordPage name="forgot_code" title="forgot_vanity_code_title" info="forgot_vanity_code_info">
      <View style={{ width: fieldWidth, alignItems: 'center' }}>
        <ParentalPinField
          testIDPrefix="forgot_code"
          length={FORGOT_CODE_LENGTH}
          chromeless
          code={code}
          onChangeCode={setTyped}
          onSubmit={verify}
        />
      </View>
      <FormButton
        testID="forgot_code_verify_button"
        focusKey="submit-button"
        label="forgot_vanity_verify"
        width={width}
        isLoading={verifying.isBusy}
        onPress={verify}
      />
      <FormButton
        testID="forgot_code_resend_button"
        focusKey="forgot-resend"
        label={
          secondsLeft > 0
            ? `${translate('forgot_vanity_resend_in')} ${secondsLeft}s`
            : translate('forgot_vanity_resend')
        }
        literalLabel
        width={width}
        isLoading={resending.isBusy}
        disabled={secondsLeft > 0 || resending.isBusy}
        onPress={resend}
      />
      <FormButton
        testID="forgot_code_back_button"
        focusKey="forgot-back"
        label="back"
        width={width}
        onPress={Navigation.goBack}
      />
      {isOutOfAttempts && (
        <StartAgainModal
          testID="forgot_code_too_many_modal_element"
          reason={translate('forgot_vanity_error_too_many_attempts')}
        />
      )}
    </PasswordPage>
  )
}

function useSecondsToResend(): number {
  const requestedAt = useForgotFlowStore(state => state.requestedAt)
  const [, rerender] = useState(0)
  const remainingMs = requestedAt === null ? 0 : Math.max(0, requestedAt + FORGOT_RESEND_DELAY_MS - elapsedTimeMs())
  const isWaiting = remainingMs > 0
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new request restarts the countdown
  useEffect(() => {
    if (!isWaiting) return
    const timer = setInterval(() => rerender(tick => tick + 1), 1000)
    return () => clearInterval(timer)
  }, [isWaiting, requestedAt])
  return Math.ceil(remainingMs / 1000)
}
