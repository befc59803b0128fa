// The form for user name and password, shared by the pages `Login` and `LoginCode`.
import { faShield } from '@fortawesome/free-solid-svg-icons/faShield'
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { Fragment, type ReactNode, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { Navigation } from '../../../base/app/routes/navigation'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { KeyboardAvoidingView } from '../../../kit/components/KeyboardAvoidingView'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { Text } from '../../../kit/components/texts/Text'
import { VersionCode } from '../../../kit/components/VersionCode'
import { nodeByFocusKey } from '../../../kit/focus/focusKeys'
import { View } from '../../../kit/focus/primitives'
import { resetNavigationTo } from '../../../services/account/startRoute'
import { CentredPage } from '../CentredPage'
import { Form, FormField } from '../form/Form'
import { useFormWidth } from '../form/useFormWidth'
import type { LoginButton } from './loginButtons'
import { OperatorText } from './OperatorText'

export type Credentials = { username: string; password: string }

const SUBMIT = 'submit-button'
const DOTS = '••••••••'

/** Changes the store, not the saved setting. */
const disableAutoLogin = () => authStore.setState({ autoLogin: false })

const focusPasswordField = () => nodeByFocusKey('pass')?.element.querySelector('input')?.focus()

type Props = {
  page: 'login' | 'connect'
  known: Credentials
  isBusy: boolean
  onSubmit: (credentials: Credentials) => void
  /** Buttons to other pages. */
  buttons: readonly LoginButton[]
  /** Shown below the buttons. */
  children?: ReactNode
}

export function LoginForm({ page, known, isBusy, onSubmit, buttons, children }: Props) {
  const translate = useTranslation()
  const { login, [page]: pageStyles } = useAppStore(state => state.application.authentication) ?? {}
  const header = login?.header
  const isPortrait = useOrientation() === 'portrait'
  const width = useFormWidth()
  const buttonId = pageStyles?.components?.button?._id
  // The stored password isn't put into the field: anyone could reveal it there after a sign-out.
  const [credentials, setCredentials] = useState({ ...known, password: '' })
  const storedPasswordOf = (username: string) => (username === known.username ? known.password : '')
  const storedPassword = storedPasswordOf(credentials.username)
  const change = (fields: Partial<Credentials>) => setCredentials(last => ({ ...last, ...fields }))
  const submit = () => onSubmit({ ...credentials, password: credentials.password || storedPassword })

  return (
    <KeyboardAvoidingView style={{ flex: 1 }}>
      <CentredPage testID="login_show_form">
        <View style={{ flexDirection: isPortrait ? 'column' : 'row', alignItems: 'center', gap: s(40) }}>
          <Form components={pageStyles?.components} style={{ width }}>
            <CentredText
              testID="login_show_text_title"
              size="text-3xl"
              color={header?.title_color}
              bold={header?.title_bold === true}
            >
              {translate('signin')}
            </CentredText>
            <CentredText
              testID="login_show_text_subtitle"
              size="text-base"
              color={header?.sub_color}
              bold={header?.sub_bold === true}
            >
              {toLocalizedUpperCase(translate('sigininaccount'))}
            </CentredText>
            <View style={{ marginTop: s(12) }}>
              <FormField
                name={[page, 'username']}
                focusKey="userid"
                label="userid"
                icon={faUser}
                keyboardFocusUp="pass"
                hasPreferredFocus
                value={credentials.username}
                onChangeText={username => {
                  change({ username })
                  disableAutoLogin()
                  // A sign-in form that opens later starts with these credentials.
                  authStore.setState({ userId: username, pass: storedPasswordOf(username) })
                }}
                onSubmit={credentials.password || storedPassword ? submit : focusPasswordField}
              />
              <FormField
                name={[page, 'password']}
                focusKey="pass"
                label="password"
                placeholder={storedPassword && DOTS}
                icon={faShield}
                isSecure
                keyboardFocusUp={SUBMIT}
                value={credentials.password}
                onChangeText={password => change({ password })}
                onSubmit={submit}
              />
            </View>
            <Text
              testID="login_show_text_hint"
              numberOfLines={2}
              style={{
                marginVertical: s(8),
                color: header?.sub_color,
                fontSize: getFontSize('text-sm'),
                textAlign: 'center',
              }}
            >
              {translate('user_pass_case')}
            </Text>
            <FormButton
              testID={`${page}_show_button_submit`}
              focusKey={SUBMIT}
              label="submit"
              width={width}
              buttonId={buttonId}
              isLoading={isBusy}
              onPress={submit}
            />
            {buttons.map(({ id, label, route, replacesForm, isAlternative }) => (
              <Fragment key={id}>
                {isAlternative && (
                  <View style={{ marginTop: s(10) }}>
                    <CentredText size="text-lg" color={header?.sub_color}>
                      {translate('or')}
                    </CentredText>
                  </View>
                )}
                <FormButton
                  testID={`${page}_show_button_${id}`}
                  focusKey={`login-${id}`}
                  label={label}
                  width={width}
                  buttonId={buttonId}
                  onPress={() => {
                    disableAutoLogin()
                    if (replacesForm) resetNavigationTo(route)
                    else Navigation.navigate(route)
                  }}
                />
              </Fragment>
            ))}
            {children}
          </Form>
          <OperatorText isBelow={isPortrait} isPlain={page === 'connect'} />
        </View>
      </CentredPage>
      <VersionCode />
    </KeyboardAvoidingView>
  )
}
