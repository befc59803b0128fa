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

/** `onError` gets a text to show. */
type Registration = RegistrationForm & { onSuccess: () => void; onError: (message: string) => void }

/**
 * Makes the account and remembers it, for the sign-in page to open. `remember` does that for one which is probably the
 * viewer's own already.
 */
export function useRegister() {
  const rules = customerRules(useAppStore(state => state.cart))
  const { isBusy: loading, run } = useAsyncAction()
  // The service may have made an account without being able to say so. A further try finds the name taken.
  const lostName = useRef('')
  const [existing, setExisting] = useState<{ name: string; password: string }>()
  const hasIdentity = rules !== undefined && requiredUsernameField(rules) !== undefined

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
    run(async whileOpen => {
      const identity = rules && requiredUsernameField(rules)
      const fault = validateRegistrationForm(form, identity)
      if (fault) return onError(getTranslation(fault))

      const name = identity === 'email' ? form.email : form.mobile
      const answer = await whileOpen(registerAccount(form))
      const { outcome, record } = answer
      if (outcome !== 'done') {
        if (outcome === 'unanswered' || outcome === 'outOfOrder') lostName.current = name
        else setExisting(name !== '' && name === lostName.current ? { name, password: form.password } : undefined)
        return onError(faultText(answer))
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
