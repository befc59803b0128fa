import { getGlobals } from '../../../base/app/deployment/globals'
import { readResponse, type ServiceResponse } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { asText, isPlainObject, type PlainObject } from '../../../base/schemas/values'
import { instanceQuery, postToAppApi, serviceQuery } from '../signIn/accountRequests'

/** The contact data that the cart requires of a new customer. */
export type RequiredContact = { needsEmail: boolean; needsPhone: boolean }

/** Undefined if the cart has no rules for new customers. */
export function requiredContact({ customer }: PlainObject): RequiredContact | undefined {
  if (!isPlainObject(customer)) return undefined
  return { needsEmail: customer.mandatory_email === true, needsPhone: customer.mandatory_phone === true }
}

export type UsernameField = 'email' | 'mobile' | undefined

export const requiredUsernameField = ({ needsEmail, needsPhone }: RequiredContact): UsernameField =>
  needsEmail ? 'email' : needsPhone ? 'mobile' : undefined

const ATOM = '[A-Za-z0-9_%+-]+'
const LABEL = '[A-Za-z0-9](?:[A-Za-z0-9-]*[A-Za-z0-9])?'
const EMAIL = new RegExp(`^${ATOM}(?:\\.${ATOM})*@(?:${LABEL}\\.)+[A-Za-z]{2,}$`)

export const isEmail = (text: string): boolean => EMAIL.test(text)

export type RegistrationForm = { firstname: string; lastname: string; password: string; mobile: string; email: string }

/** Returns the text key of the form's first error, if there is one. */
export function validateRegistrationForm(
  { password, mobile, email }: RegistrationForm,
  identity: UsernameField,
): string | undefined {
  if (!password) return 'filloutform'
  if (email ? !isEmail(email) : identity === 'email') return 'email_register_error'
  return identity === 'mobile' && !mobile ? 'filloutform' : undefined
}

/** The service's text about the email address or a name, or `error` itself if that is a text. Otherwise empty. */
export function parseError(error: unknown): string {
  const errors = isPlainObject(error) && isPlainObject(error.errors) ? error.errors : {}
  for (const field of ['email', 'first_name', 'last_name']) {
    const fieldError = errors[field]
    if (isPlainObject(fieldError) && asText(fieldError.message)) return asText(fieldError.message)!
  }
  return typeof error === 'string' ? error : ''
}

/**
 * Without an error, a user name also means success: some responses contain the new account's credentials instead of
 * `success`.
 */
export const confirmsRegistration = ({ success, error, username }: PlainObject): boolean =>
  success === true || (!error && Boolean(asText(username)))

async function register(account: object, iso2: string): Promise<ServiceResponse> {
  const { model, uniqueId: uuid } = deviceStore.getState()
  const { city, country } = appStore.getState()
  const body = { ...account, model, uuid, city, country, iso2 }
  const response = await readResponse(postToAppApi(`/register/register?${serviceQuery()}`, body), record =>
    confirmsRegistration(record) ? true : record.error || record.success === false ? false : undefined,
  )
  return { ...response, reason: response.reason || parseError({ ...(response.record.error as object) }) }
}

export function registerAccount({ email, mobile, firstname, lastname, password }: RegistrationForm) {
  const { application, iso2 } = appStore.getState()
  const account = {
    cart_id: application.settings?.register_cart?.id,
    email,
    // The service requires a phone number, even if the form doesn't ask for one.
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

/** The service sends a link. Once the viewer has opened it, `pollPairing` gets the new account for this code. */
export function requestSignUp(email: string, mobile: string, code: string): Promise<ServiceResponse> {
  const { webshop_id: cart_id } = appStore.getState().application.settings ?? {}
  const request = postToAppApi(`/getstarted?${instanceQuery()}`, { cart_id, email, mobile, code })
  // A JSON object means success unless it or its status reports a failure.
  return readResponse(request, ({ success, error }, isOk) => !(success === false || error) && (isOk || undefined))
}
