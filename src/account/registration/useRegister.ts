import { useEffect } from 'react'
import { appStore, useAppStore } from '../../app/stores/appStore'
import { getTranslation } from '../../app/texts/texts'
import { getCart } from '../../content/configuration/appLoader'
import { asText } from '../../schemas/values'
import { useOneAtATime } from '../form/useOneAtATime'
import { finishOnboarding } from '../service/onboarding'
import { getUserLocation } from '../service/signIn/deviceLocation'
import { rememberCredentials } from '../service/signIn/rememberAccount'
import {
  customerRules,
  formFault,
  identityOf,
  isRegistered,
  parseError,
  type RegistrationForm,
  registerAccount,
} from '../service/signInMethods/registration'

/** `onError` gets a text to show. */
type Registration = RegistrationForm & { onSuccess: () => void; onError: (message: string) => void }

/** Makes the account and remembers it, for the sign-in page to open. */
export function useRegister() {
  const rules = customerRules(useAppStore(state => state.cart))
  const { isBusy: loading, run } = useOneAtATime()
  const hasIdentity = rules !== undefined && identityOf(rules) !== undefined

  // The start may have got no answer, or a guest's cart, which asks for no name to sign in with.
  useEffect(() => {
    if (!hasIdentity) void getCart(appStore.getState().application.settings?.register_cart?.id)
  }, [hasIdentity])

  useEffect(() => {
    let isOpen = true
    void getUserLocation().then(place => {
      if (isOpen && place) appStore.setState(place)
    })
    return () => {
      isOpen = false
    }
  }, [])

  const registerUser = ({ onSuccess, onError, ...form }: Registration) =>
    run(async isOpen => {
      const identity = rules && identityOf(rules)
      const fault = formFault(form, identity)
      if (fault) return onError(getTranslation(fault))

      const reply = await registerAccount(form).catch(() => undefined)
      if (!isOpen()) return
      if (!reply) return onError(getTranslation('error_network'))
      if (!isRegistered(reply)) return onError(parseError(reply.error) || getTranslation('error_auth_unknown'))

      if (reply.success === true) rememberCredentials(identity === 'email' ? form.email : form.mobile, form.password)
      else rememberCredentials(asText(reply.username) ?? '', asText(reply.password) ?? '')
      finishOnboarding()
      onSuccess()
    })

  return { loading, registerUser, rules }
}
