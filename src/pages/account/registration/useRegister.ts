import { useEffect, useRef, useState } from 'react'
import { faultText } from '../../../base/app/requests/serviceResponse'
import { appStore, useAppStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { asText } from '../../../base/schemas/values'
import { finishOnboarding } from '../../../services/account/onboarding'
import { getUserLocation } from '../../../services/account/signIn/deviceLocation'
import { rememberCredentials } from '../../../services/account/signIn/rememberAccount'
import {
  type RegistrationForm,
  registerAccount,
  requiredContact,
  requiredUsernameField,
  validateRegistrationForm,
} from '../../../services/account/signInMethods/registration'
import { getCart } from '../../../services/content/configuration/appLoader'
import { useAsyncAction } from '../form/useAsyncAction'

/** `onError` receives the text for the viewer. */
type Registration = RegistrationForm & { onSuccess: () => void; onError: (message: string) => void }

/** Registers an account, and stores its credentials for the sign-in page. */
export function useRegister() {
  const rules = requiredContact(useAppStore(state => state.cart))
  const { isBusy: loading, run } = useAsyncAction()
  // The user name of a registration that failed without a refusal: the service may have created the account, and then
  // refuses the name at the next attempt.
  const unconfirmedName = useRef('')
  const [existing, setExisting] = useState<{ name: string; password: string }>()
  const hasIdentity = rules !== undefined && requiredUsernameField(rules) !== undefined

  // Loads the cart for registrations, unless the present cart requires an email address or a phone number.
  useEffect(() => {
    if (!hasIdentity) void getCart(appStore.getState().application.settings?.register_cart?.id)
  }, [hasIdentity])

  useEffect(() => {
    let isOpen = true
    void getUserLocation().then(location => {
      if (isOpen && location) appStore.setState(location)
    })
    return () => {
      isOpen = false
    }
  }, [])

  const registerUser = ({ onSuccess, onError, ...form }: Registration) =>
    run(async whileOpen => {
      const identity = rules && requiredUsernameField(rules)
      const errorKey = validateRegistrationForm(form, identity)
      if (errorKey) return onError(getTranslation(errorKey))

      const name = identity === 'email' ? form.email : form.mobile
      const response = await whileOpen(registerAccount(form))
      const { outcome, record } = response
      if (outcome !== 'done') {
        if (outcome !== 'refused') unconfirmedName.current = name
        else
          setExisting(name !== '' && name === unconfirmedName.current ? { name, password: form.password } : undefined)
        return onError(faultText(response))
      }
      if (record.success === true) rememberCredentials(name, form.password)
      else rememberCredentials(asText(record.username) ?? '', asText(record.password) ?? '')
      finishOnboarding()
      onSuccess()
    })

  const remember =
    existing &&
    (() => {
      rememberCredentials(existing.name, existing.password)
      finishOnboarding()
    })
  return { loading, registerUser, rules, remember }
}
