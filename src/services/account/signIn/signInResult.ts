import { getTranslation } from '../../../base/app/texts/texts'

/**
 * - `accountRefused`: the account can't be used. Only this cause leads to a sign-out, or to a guest's account instead.
 * - `requestRefused`: a server has refused a request, which says nothing about the account.
 * - `outage`: a server or the network has failed, so an automatic sign-in is retried.
 * - `overtaken`: the sign-in is no longer current.
 */
type Cause = 'accountRefused' | 'requestRefused' | 'outage' | 'overtaken'

/** `error` is a translated text, and `code` its text key. */
export type SignInFailure = { success: false; cause: Cause; code: string; error: string }
export type SignInResult = { success: true; cause?: undefined } | SignInFailure

export const ACCEPTED: SignInResult = { success: true }
export const OVERTAKEN: SignInFailure = { success: false, cause: 'overtaken', code: 'overtaken', error: '' }

/** The service refuses the account. */
export const refusal = (code: string, detail?: string): SignInFailure => ({
  success: false,
  cause: 'accountRefused',
  code,
  error: detail === undefined ? getTranslation(code) : `${getTranslation(code)} (${detail})`,
})

export const requestRefusal = (code: string): SignInFailure => ({ ...refusal(code), cause: 'requestRefused' })
export const outage = (code: string): SignInFailure => ({ ...refusal(code), cause: 'outage' })
