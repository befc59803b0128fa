import { getTranslation } from '../../../base/app/texts/texts'

/**
 * - `accountRefused`: the account can't be used, so a signed-in viewer may be signed out.
 * - `requestRefused`: a request was refused, or a file is damaged. That says nothing about the account.
 * - `outage`: a retry may succeed.
 * - `overtaken`: the sign-in is no longer current.
 */
type Cause = 'accountRefused' | 'requestRefused' | 'outage' | 'overtaken'

/** `error` is the text for the viewer. */
export type SignInFailure = { success: false; cause: Cause; code: string; error: string }
export type SignInResult = { success: true; cause?: undefined } | SignInFailure

export const ACCEPTED: SignInResult = { success: true }
export const OVERTAKEN: SignInFailure = { success: false, cause: 'overtaken', code: 'overtaken', error: '' }

export const refusal = (code: string, detail?: string): SignInFailure => ({
  success: false,
  cause: 'accountRefused',
  code,
  error: detail === undefined ? getTranslation(code) : `${getTranslation(code)} (${detail})`,
})

export const requestRefusal = (code: string): SignInFailure => ({ ...refusal(code), cause: 'requestRefused' })
export const outage = (code: string): SignInFailure => ({ ...refusal(code), cause: 'outage' })
