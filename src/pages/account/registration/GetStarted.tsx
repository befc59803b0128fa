// Registration at the operator's shop, through a link that the service sends.
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope'
import { faMobileScreen } from '@fortawesome/free-solid-svg-icons/faMobileScreen'
import { useEffect, useRef, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { faultText } from '../../../base/app/requests/serviceResponse'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { appStore, useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { ActivityIndicator } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { finishOnboarding } from '../../../services/account/onboarding'
import { loadWebshopCart } from '../../../services/account/services'
import { instanceQuery } from '../../../services/account/signIn/accountRequests'
import { rememberCredentials } from '../../../services/account/signIn/rememberAccount'
import { pollPairing, requestPairingCode, type SignInData } from '../../../services/account/signInMethods/pairing'
import {
  requestSignUp,
  requiredContact,
  requiredUsernameField,
} from '../../../services/account/signInMethods/registration'
import { openAfterOnboarding, resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { AccountPage } from '../form/AccountPage'
import { Form, FormField } from '../form/Form'
import { PageHeading } from '../form/PageHeading'
import { useAsyncAction } from '../form/useAsyncAction'
import { useFormWidth } from '../form/useFormWidth'
import { FormExplanation } from './FormExplanation'

const FIRST_POLL_DELAY_MS = 3000

export function GetStarted() {
  const translate = useTranslation()
  const width = useFormWidth()
  const { login, registration } = useAppStore(state => state.application.authentication) ?? {}
  const rules = requiredContact(useAppStore(state => state.cart))
  const identity = rules && requiredUsernameField(rules)
  /** An email address or a phone number, depending on `identity`. */
  const [contact, setContact] = useState('')
  const [isSent, setSent] = useState(false)
  const { isBusy, run } = useAsyncAction()
  const stopPolling = useRef(() => {})
  usePageTypeReport(PageType.GETSTARTED)
  useBackAction(leave)
  useEffect(() => () => stopPolling.current(), [])
  const hasRules = rules !== undefined
  useEffect(() => {
    if (!hasRules) void loadWebshopCart()
  }, [hasRules])

  const getStarted = () =>
    run(async whileOpen => {
      const { code, response } = await whileOpen(requestPairingCode(instanceQuery()))
      if (!code) return showErrorToast(faultText(response))
      if (!contact) return showErrorToast(translate('filloutform'))
      if (identity === 'email' && !/.@./.test(contact)) return showErrorToast(translate('email_register_error'))
      const signUp = await whileOpen(
        requestSignUp(identity === 'email' ? contact : '', identity === 'mobile' ? contact : '', code),
      )
      if (signUp.outcome !== 'done') return showErrorToast(faultText(signUp))
      setSent(true)
      stopPolling.current = pollPairing(code, instanceQuery(), {
        firstDelayMs: FIRST_POLL_DELAY_MS,
        onPaired: openNewAccount,
      })
    })

  const header = registration?.header
  const needsBoth = rules?.needsEmail === true && rules.needsPhone
  const isBold = header?.title_bold === true
  return (
    <AccountPage name="getstarted">
      <PageHeading
        name="getstarted"
        header={{ ...header, sub_color: header?.title_color }}
        title="get_started"
        info="get_started_info"
        isInfoUpperCase
      />
      {rules && !isSent && (
        <Form components={login?.components} style={{ width }}>
          {identity && (
            <FormExplanation name="getstarted" buttonId={login?.components?.button?._id}>
              {translate(identity === 'mobile' ? 'signup_explanation_phone' : 'signup_explanation_email')}
            </FormExplanation>
          )}
          {needsBoth && (
            <CentredText size="text-2xl" color={header?.sub_color} bold={header?.sub_bold === true}>
              {translate('or')}
            </CentredText>
          )}
          {identity && (
            <FormField
              name={['getstarted', identity]}
              focusKey={`${identity}-input`}
              label={identity}
              icon={identity === 'email' ? faEnvelope : faMobileScreen}
              keyboardType={identity === 'email' ? 'email' : 'tel'}
              hasPreferredFocus
              value={contact}
              onChangeText={setContact}
              onSubmit={getStarted}
            />
          )}
          <FormButton
            testID="getstarted_show_message_submit_button"
            focusKey="submit-button"
            label="submit"
            width={width}
            isLoading={isBusy}
            onPress={getStarted}
          />
        </Form>
      )}
      {!isSent && (
        <FormButton
          testID="getstarted_show_message_back_button"
          focusKey="getstarted-back"
          label="back"
          width={width}
          onPress={leave}
        />
      )}
      {rules && isSent && (
        <>
          {[needsBoth && 'check_both', rules.needsPhone && 'check_phone', rules.needsEmail && 'check_email'].map(
            text =>
              text && (
                <CentredText key={text} size="text-lg" color={header?.title_color} bold={isBold}>
                  {translate(text)}
                </CentredText>
              ),
          )}
          <CentredText size="text-base" color={header?.title_color} bold={isBold}>
            {translate('auto_login')}
          </CentredText>
          <ActivityIndicator testID="getstarted_activity_indicator" color={ON_PAGE_COLOR} style={{ margin: s(24) }} />
          <FormButton
            testID="getstarted_show_message_login_manual_button"
            focusKey="login-manual"
            label="login_manual"
            width={width}
            hasPreferredFocus
            onPress={signInManually}
          />
        </>
      )}
    </AccountPage>
  )
}

function leave(): void {
  const { enable_onboarding } = appStore.getState().application.settings ?? {}
  resetNavigationTo(enable_onboarding === true ? ScreenNames.Onboarding : ScreenNames.Login)
}

function signInManually(): void {
  finishOnboarding()
  const { enable_anonymous } = appStore.getState().application.settings ?? {}
  resetNavigationTo(enable_anonymous === true ? ScreenNames.Anonymous : ScreenNames.Login)
}

/** Stores the new account for the automatic sign-in. */
function openNewAccount({ userId, pass, appId }: SignInData): void {
  rememberCredentials(userId, pass)
  finishOnboarding()
  const { enable_nested } = appStore.getState().application.settings ?? {}
  if (enable_nested === true) {
    authStore.setState({ appId: appId ?? '' })
    resetNavigationTo(ScreenNames.Services)
  } else openAfterOnboarding()
}
