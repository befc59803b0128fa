// The registration of a free account.
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope'
import { faMobileScreen } from '@fortawesome/free-solid-svg-icons/faMobileScreen'
import { faShield } from '@fortawesome/free-solid-svg-icons/faShield'
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { useMemo, useState } from 'react'
import { isWebBased } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { View } from '../../../kit/focus/primitives'
import { type RegistrationForm, requiredUsernameField } from '../../../services/account/signInMethods/registration'
import { backToLogin, resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { AccountPage } from '../form/AccountPage'
import { Form, FormField } from '../form/Form'
import { PageHeading } from '../form/PageHeading'
import { useFormWidth } from '../form/useFormWidth'
import { FormExplanation } from './FormExplanation'
import { useRegister } from './useRegister'

const SUBMIT = 'submit-button'
/** `title`: the text key for the line above the field. */
const FIELDS = {
  firstname: { title: 'your_firstname', label: 'first_name', icon: faUser, keyboardFocusUp: 'lastname-input' },
  lastname: { title: 'your_lastname', label: 'last_name', icon: faUser, keyboardFocusUp: 'password-input' },
  password: { title: 'enter_password', label: 'password', icon: faShield, keyboardFocusUp: '' },
  mobile: {
    title: 'your_mobile_username',
    label: 'mobile',
    icon: faMobileScreen,
    keyboardType: 'tel',
    keyboardFocusUp: SUBMIT,
  },
  email: {
    title: 'your_email_username',
    label: 'email',
    icon: faEnvelope,
    keyboardType: 'email',
    keyboardFocusUp: SUBMIT,
  },
} as const

export function Register() {
  const translate = useTranslation()
  const width = useFormWidth()
  const { registration, services } = useAppStore(state => state.application.authentication) ?? {}
  const { header, components } = registration ?? {}
  const keyboard = services?.components?.keyboard
  const typing = useMemo(() => ({ input: components?.input, keyboard }), [components, keyboard])
  const { loading, registerUser, rules, remember } = useRegister()
  const [form, setForm] = useState<RegistrationForm>({
    firstname: '',
    lastname: '',
    password: '',
    mobile: '',
    email: '',
  })
  usePageTypeReport(PageType.REGISTER)
  useBackAction(backToLogin)

  const submit = () =>
    registerUser({ ...form, onSuccess: () => resetNavigationTo(ScreenNames.Login), onError: showErrorToast })
  const identity = rules && requiredUsernameField(rules)
  const fields = ['firstname', 'lastname', 'password', ...(identity ? [identity] : [])] as const

  return (
    <AccountPage name="register">
      <PageHeading name="register" header={header} title="register" info="register_info" isInfoUpperCase />
      {rules && (
        <Form components={typing} style={{ width }}>
          <FormExplanation name="register" buttonId={components?.button?._id}>
            {translate('register_explanation')}
          </FormExplanation>
          {fields.map((field, index) => {
            const { title, keyboardFocusUp, ...look } = FIELDS[field]
            return (
              <View key={field} style={{ marginTop: s(10) }}>
                {/* The title must stand closer to its own field than to the one above. */}
                <View style={{ marginBottom: -s(6) }}>
                  <CentredText size="text-base" color={header?.sub_color} bold={header?.sub_bold === true}>
                    {translate(title)}
                  </CentredText>
                </View>
                <FormField
                  {...look}
                  name={['register', field]}
                  focusKey={`${field}-input`}
                  keyboardFocusUp={keyboardFocusUp || `${identity === 'mobile' ? 'mobile' : 'email'}-input`}
                  isSecure={field === 'password'}
                  hasPreferredFocus={index === 0}
                  value={form[field]}
                  onChangeText={text => setForm(last => ({ ...last, [field]: text }))}
                  onSubmit={index === fields.length - 1 ? submit : undefined}
                />
              </View>
            )
          })}
          <FormButton
            testID="register_submit_button"
            focusKey={SUBMIT}
            label="submit"
            width={width}
            buttonId={components?.button?._id}
            isLoading={loading}
            onPress={submit}
          />
          {remember && (
            <FormButton
              testID="register_login_button"
              focusKey="register-login"
              label="login"
              width={width}
              buttonId={components?.button?._id}
              onPress={() => {
                remember()
                resetNavigationTo(ScreenNames.Login)
              }}
            />
          )}
        </Form>
      )}
      <FormButton
        testID="register_back_button"
        focusKey="register-back"
        label="back"
        width={width}
        buttonId={components?.button?._id}
        onPress={() => (isWebBased() ? resetNavigationTo(ScreenNames.Login) : backToLogin())}
      />
    </AccountPage>
  )
}
