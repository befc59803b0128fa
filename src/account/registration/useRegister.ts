import { useEffect, useRef, useState } from 'react'
import { faultText } from '../../app/requests/serviceResponse'
import { appStore, useAppStore } from '../../app/stores/appStore'
import { getTranslation } from '../../app/texts/texts'
import { getCart } from '../../content/configuration/appLoader'
import { asText } from '../../schemas/values'
import { useAsyncAction } from '../form/useAsyncAction'
import { finishOnboarding } from '../service/onboarding'
import { getUserLocation } from '../service/signIn/deviceLocation'
import { rememberCredentials } from '../service/signIn/rememberAccount'
import {
  customerRules,
  type RegistrationForm,
  registerAccount,
  requiredUsernameField,
  validateRegistrationForm,
} from '../service/signInMethods/registration'

/** `onError` receives a translated text. */
type Registration = RegistrationForm & { onSuccess: () => void; onError: (message: string) => void }

/**
 * Registers an account and stores its credentials, with which the sign-in page then signs in. `remember` stores those
 * of an account that probably exists already.
 */
export function useRegister() {
  const rules = customerRules(useAppStore(state => state.cart))
  const { isBusy: loading, run } = useAsyncAction()
  // The user name of a registration during an outage: the service may have created the account, and then refuses the
  // name at the next attempt.
  const unconfirmedName = useRef('')
  const [existing, setExisting] = useState<{ name: string; password: string }>()
  const hasIdentity = rules !== undefined && requiredUsernameField(rules) !== undefined

  // Loads the cart for registrations if the present one requires no user name: it may be a guest's cart, or may not
  // have loaded at the start.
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
