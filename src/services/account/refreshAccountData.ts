import { FAULT_TEXTS } from '../../base/app/requests/serviceResponse'
import { authStore } from '../../base/app/stores/authStore'
import { getTranslation } from '../../base/app/texts/texts'
import { postLogin } from './signIn/accountRequests'
import { isDeleted } from './signIn/accountStatus'
import { storeAccountRecord } from './signIn/rememberAccount'
import { createSignInGuard } from './signIn/signInGuard'
import { refusal, type SignInFailure } from './signIn/signInResult'

/** Refreshes the account's record. The record isn't stored if `isWanted` returns false by then. */
export async function refreshAccountData(isWanted = () => true): Promise<SignInFailure | undefined> {
  const { userId, pass } = authStore.getState()
  if (!userId || !pass) return refusal('error_credentials')
  const isCurrent = createSignInGuard()
  const response = await postLogin(userId, pass, 1)
  // Replaces the text for a failed sign-in, which would puzzle a viewer who is signed in.
  if (!response.success)
    return response.error === getTranslation('error_auth_unknown')
      ? { ...response, error: getTranslation(FAULT_TEXTS.outage) }
      : response
  if (isDeleted(response.user)) return refusal('error_credentials')
  if (isCurrent() && isWanted()) storeAccountRecord(userId, response)
  return undefined
}
