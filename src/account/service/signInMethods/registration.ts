// New accounts: by a form, or by a link that the service sends.

import { getGlobals } from '../../../app/deployment/globals'
import { readResponse, type ServiceResponse } from '../../../app/requests/serviceResponse'
import { appStore } from '../../../app/stores/appStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { asText, isPlainObject, type PlainObject } from '../../../schemas/values'
import { instanceQuery, postToAppApi, serviceQuery } from '../signIn/accountRequests'

/** What the webshop's cart asks of a new customer. Nothing while no such cart is loaded. */
export type CustomerRules = { needsEmail: boolean; needsPhone: boolean }

export function customerRules({ customer }: PlainObject): CustomerRules | undefined {
  if (!isPlainObject(customer)) return undefined
  return { needsEmail: customer.mandatory_email === true, needsPhone: customer.mandatory_phone === true }
}

export type UsernameField = 'email' | 'mobile' | undefined

/** By what a new account is known: its user name. */
export const requiredUsernameField = ({ needsEmail, needsPhone }: CustomerRules): UsernameField =>
  needsEmail ? 'email' : needsPhone ? 'mobile' : undefined

const RUN = '[A-Za-z0-9_%+-]+'
const LABEL = '[A-Za-z0-9](?:[A-Za-z0-9-]*[A-Za-z0-9])?'
const EMAIL = new RegExp(`^${RUN}(?:\\.${RUN})*@(?:${LABEL}\\.)+[A-Za-z]{2,}$`)

export const isEmail = (text: string): boolean => EMAIL.test(text)

export type RegistrationForm = { firstname: string; lastname: string; password: string; mobile: string; email: string }

/** The key of the text that says what is wrong with the form. */
export function validateRegistrationForm(
  { password, mobile, email }: RegistrationForm,
  identity: UsernameField,
): string | undefined {
  if (!password) return 'filloutform'
  if (email ? !isEmail(email) : identity === 'email') return 'email_register_error'
  return identity === 'mobile' && !mobile ? 'filloutform' : undefined
}

/** The service's own words for what it refuses; empty when it has none for the viewer. */
export function parseError(error: unknown): string {
  const errors = isPlainObject(error) && isPlainObject(error.errors) ? error.errors : {}
  for (const field of ['email', 'first_name', 'last_name']) {
    const fault = errors[field]
    if (isPlainObject(fault) && asText(fault.message)) return asText(fault.message)!
  }
  return typeof error === 'string' ? error : ''
}

/** Some answers hold the new account's credentials in place of a yes. */
export const isRegistered = ({ success, error, username }: PlainObject): boolean =>
  success === true || (!error && Boolean(asText(username)))

/** The service also asks which device it is, and where. */
async function register(account: object, iso2: string): Promise<ServiceResponse> {
  const { model, uniqueId: uuid } = deviceStore.getState()
  const { city, country } = appStore.getState()
  const body = { ...account, model, uuid, city, country, iso2 }
  const answer = await readResponse(postToAppApi(`/register/register?${serviceQuery()}`, body), record =>
    isRegistered(record) ? true : record.error || record.success === false ? false : undefined,
  )
  return { ...answer, reason: answer.reason || parseError({ ...(answer.record.error as object) }) }
}

export function registerAccount({ email, mobile, firstname, lastname, password }: RegistrationForm) {
  const { application, iso2 } = appStore.getState()
  const account = {
    cart_id: application.settings?.register_cart?.id,
    email,
    // The service takes no account without a number.
    mobile: mobile || getGlobals().PlaceholderMobile,
    firstname,
    lastname,
    password,
  }
  return register(account, iso2)
}

export function registerGuest({ userId, pass }: { userId: string; pass: string }): Promise<ServiceResponse> {
  const { application, countryIso2 } = appStore.getState()
  const account = { cart_id: application.settings?.webshop_id, password: pass, userid: userId }
  return register(account, countryIso2)
}

/** The service sends a link. Once that is opened, the code leads to the new account. */
export function requestSignUp(email: string, mobile: string, code: string): Promise<ServiceResponse> {
  const { webshop_id: cart_id } = appStore.getState().application.settings ?? {}
  const request = postToAppApi(`/getstarted?${instanceQuery()}`, { cart_id, email, mobile, code })
  // Any record says yes, unless it says no: nobody shall wait for a link that wasn't sent.
  return readResponse(request, ({ success, error }, isOk) => !(success === false || error) && (isOk || undefined))
}
