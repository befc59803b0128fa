import { FAULT_TEXTS } from '../../base/app/requests/serviceResponse'
import { authStore } from '../../base/app/stores/authStore'
import { getTranslation } from '../../base/app/texts/texts'
import { postLogin } from './signIn/accountRequests'
import { isDeleted } from './signIn/accountStatus'
import { storeAccountRecord } from './signIn/rememberAccount'
import { createSignInGuard } from './signIn/signInGuard'

/**
 * Refreshes the account's record, and returns the error text if that fails. The record isn't stored if `isWanted`
 * returns false by then.
 */
export async function refreshAccountData(isWanted = () => true): Promise<string | undefined> {
  const { userId, pass } = authStore.getState()
  if (!userId || !pass) return getTranslation('error_credentials')
  const isCurrent = createSignInGuard()
  const response = await postLogin(userId, pass, 1)
  // Replaces the text for a failed sign-in, which would puzzle a viewer who is signed in.
  if (!response.success)
    return response.error === getTranslation('error_auth_unknown') ? getTranslation(FAULT_TEXTS.outage) : response.error
  if (isDeleted(response.user)) return getTranslation('error_credentials')
  if (isCurrent() && isWanted()) storeAccountRecord(userId, response)
  return undefined
}
