import { authStore } from '../../app/stores/authStore'
import { getTranslation } from '../../app/texts/texts'
import { postLogin } from './signIn/accountRequests'
import { isDeleted } from './signIn/accountStatus'
import { storeAccountRecord } from './signIn/rememberAccount'
import { createSignInGuard } from './signIn/signInNumber'

/**
 * Reads the account's record anew, without the checks of a sign-in. Gives the text of a failure. An answer that isn't
 * wanted any more changes nothing.
 */
export async function refreshAccountData(isWanted = () => true): Promise<string | undefined> {
  const { userId, pass } = authStore.getState()
  if (!userId || !pass) return getTranslation('error_credentials')
  const isCurrent = createSignInGuard()
  const reply = await postLogin(userId, pass, 1)
  if (!reply.success) return reply.error
  if (isDeleted(reply.user)) return getTranslation('error_credentials')
  if (isCurrent() && isWanted()) storeAccountRecord(userId, reply)
  return undefined
}
