import { faShield } from '@fortawesome/free-solid-svg-icons/faShield'
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { useState } from 'react'
import { isTV } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../app/layout/windowDimensions'
import { Navigation } from '../../app/routes/navigation'
import { useAppStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { testID } from '../../app/testId'
import { useTranslation } from '../../app/texts/useTranslation'
import { FormButton } from '../../components/buttons/FormButton'
import { KeyboardAvoidingView } from '../../components/KeyboardAvoidingView'
import { PlainText } from '../../components/texts/PlainText'
import { Text } from '../../components/texts/Text'
import { Input } from '../../components/typing/Input'
import { Keyboard } from '../../components/typing/Keyboard'
import { VersionCode } from '../../components/VersionCode'
import { getCurrentFocus, setFocus } from '../../focus/focus'
import { View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { CentredPage } from '../CentredPage'
import { replaceAllWith } from '../service/startRoute'
import { loginButtons, offersWayBack } from './loginButtons'
import { OperatorPanel } from './OperatorPanel'

export type Credentials = { username: string; password: string }
type Field = keyof Credentials

const SUBMIT = 'submit-button'
const FIELDS = {
  username: { focusKey: 'userid', label: 'userid', icon: faUser, next: 'pass' },
  password: { focusKey: 'pass', label: 'password', icon: faShield, next: SUBMIT },
}

type Props = { known: Credentials; isBusy: boolean; onSubmit: (credentials: Credentials) => void; onBack: () => void }

export function LoginForm({ known, isBusy, onSubmit, onBack }: Props) {
  const translate = useTranslation()
  const { getInput, getKeyboard } = useGlobalStyles()
  const { authentication, settings } = useAppStore(state => state.application)
  const { header, components } = authentication?.login ?? {}
  const isPortrait = useOrientation() === 'portrait'
  const width = useRealDimensions().width * (isPortrait ? 0.8 : 0.3)
  const [credentials, setCredentials] = useState(known)
  const [typedField, setTypedField] = useState<Field>()

  const change = (field: Field, text: string) => {
    setCredentials(last => ({ ...last, [field]: text }))
    if (field === 'username') authStore.setState({ userId: text })
  }
  // A pointer focuses and presses at once, and the news of the focus comes when the keyboard has it already.
  const closeKeyboardAt = (focusKey: string) => () => {
    if (getCurrentFocus() === focusKey) setTypedField(undefined)
  }

  const input = (field: Field) => {
    const { focusKey, label, icon } = FIELDS[field]
    return (
      <Input
        testID={testID('login', field, 'input')}
        value={credentials[field]}
        placeholder={translate(label)}
        icon={icon}
        isSecure={field === 'password'}
        styling={getInput(components?.input?._id)}
        focusOptions={{ focusKey, hasPreferredFocus: isTV() && field === 'username' }}
        style={{ width, marginTop: s(10) }}
        onChangeText={text => change(field, text)}
        onFocus={closeKeyboardAt(focusKey)}
        onSubmit={field === 'password' ? () => onSubmit(credentials) : undefined}
        showKeyboard={() => setTypedField(field)}
      />
    )
  }

  return (
    <KeyboardAvoidingView style={{ flex: 1 }}>
      <CentredPage testID="login_show_form">
        <View style={{ flexDirection: isPortrait ? 'column' : 'row', alignItems: 'center', gap: s(40) }}>
          <View style={{ width }}>
            <PlainText
              testID="login_show_text_title"
              size="text-3xl"
              color={header?.title_color}
              bold={header?.title_bold === true}
            >
              {translate('signin')}
            </PlainText>
            <PlainText
              testID="login_show_text_subtitle"
              size="text-base"
              color={header?.sub_color}
              bold={header?.sub_bold === true}
            >
              {translate('sigininaccount').toUpperCase()}
            </PlainText>
            <View style={{ marginTop: s(12) }}>
              {input('username')}
              {input('password')}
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
              testID="login_show_button_submit"
              focusKey={SUBMIT}
              label="submit"
              width={width}
              isLoading={isBusy}
              onFocus={closeKeyboardAt(SUBMIT)}
              onPress={() => onSubmit(credentials)}
            />
            {loginButtons(settings).map(({ id, label, route, replaces }) => (
              <FormButton
                key={id}
                testID={`login_show_button_${id}`}
                focusKey={`login-${id}`}
                label={label}
                width={width}
                onPress={() => (replaces ? replaceAllWith(route) : Navigation.navigate(route))}
              />
            ))}
            {offersWayBack() && (
              <FormButton
                testID="login_show_button_back"
                focusKey="login-back"
                label="back"
                width={width}
                onPress={onBack}
              />
            )}
          </View>
          <OperatorPanel isBelow={isPortrait} />
        </View>
      </CentredPage>
      <VersionCode />
      {typedField && (
        <Keyboard
          key={typedField}
          value={credentials[typedField]}
          styling={getKeyboard(components?.keyboard?._id)}
          focusOptions={{ nextFocusUp: FIELDS[typedField].next }}
          onChangeText={text => change(typedField, text)}
          onCloseKeyboard={() => {
            setTypedField(undefined)
            setFocus(FIELDS[typedField].focusKey)
          }}
        />
      )}
    </KeyboardAvoidingView>
  )
}
