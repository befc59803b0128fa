import { getTranslation } from '../../../app/texts/texts'

/**
 * `error` is ready to be shown. `code` is its text key, or "overtaken" when nobody waits for the answer any more.
 * `isUnanswered`: nobody has said whether the account is still good.
 */
export type Refusal = { success: false; code: string; error: string; isUnanswered?: true }
export type SignInResult = { success: true; isUnanswered?: undefined } | Refusal

export const ACCEPTED: SignInResult = { success: true }
export const OVERTAKEN: Refusal = { success: false, code: 'overtaken', error: '', isUnanswered: true }

export const refusal = (code: string, detail?: string): Refusal => ({
  success: false,
  code,
  error: detail === undefined ? getTranslation(code) : `${getTranslation(code)} (${detail})`,
})

export const noAnswer = (code: string): Refusal => ({ ...refusal(code), isUnanswered: true })
