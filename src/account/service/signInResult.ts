import { getTranslation } from '../../app/texts/texts'

/** `error` is ready to be shown. `code` is its text key, or "overtaken" when nobody waits for the answer any more. */
export type Refusal = { success: false; code: string; error: string }
export type SignInResult = { success: true } | Refusal

export const ACCEPTED: SignInResult = { success: true }
export const OVERTAKEN: Refusal = { success: false, code: 'overtaken', error: '' }

export const refusal = (code: string, detail?: string): Refusal => ({
  success: false,
  code,
  error: detail === undefined ? getTranslation(code) : `${getTranslation(code)} (${detail})`,
})
