import { FAULT_TEXTS } from '../../../app/requests/serviceAnswer'
import { getTranslation } from '../../../app/texts/texts'

/** `error` is ready to be shown. `code` is its text key, or "overtaken" when nobody waits for the answer any more. */
export type Refusal = { success: false; code: string; error: string }
export type SignInResult = { success: true } | Refusal

export const ACCEPTED: SignInResult = { success: true }
export const OVERTAKEN: Refusal = { success: false, code: 'overtaken', error: '' }

const { unanswered, outOfOrder, tooOften } = FAULT_TEXTS
const WITHOUT_ANSWER: string[] = ['error_ipaddress', unanswered, outOfOrder, tooOften, OVERTAKEN.code]

/** Nobody has said whether the account is still good. */
export const isUnanswered = (result: SignInResult): boolean => !result.success && WITHOUT_ANSWER.includes(result.code)

export const refusal = (code: string, detail?: string): Refusal => ({
  success: false,
  code,
  error: detail === undefined ? getTranslation(code) : `${getTranslation(code)} (${detail})`,
})
