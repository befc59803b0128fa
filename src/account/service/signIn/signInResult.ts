import { getTranslation } from '../../../app/texts/texts'

/**
 * `error` is a translated text, and `code` its text key, or "overtaken" if the sign-in is no longer current.
 * `isUnanswered`: the service has given no verdict on the account.
 */
export type SignInFailure = { success: false; code: string; error: string; isUnanswered?: true }
export type SignInResult = { success: true; isUnanswered?: undefined } | SignInFailure

export const ACCEPTED: SignInResult = { success: true }
export const OVERTAKEN: SignInFailure = { success: false, code: 'overtaken', error: '', isUnanswered: true }

export const refusal = (code: string, detail?: string): SignInFailure => ({
  success: false,
  code,
  error: detail === undefined ? getTranslation(code) : `${getTranslation(code)} (${detail})`,
})

export const unansweredFailure = (code: string): SignInFailure => ({ ...refusal(code), isUnanswered: true })
