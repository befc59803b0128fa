// Deletes the account for good, with all that this device keeps of it.

import { serviceLabel } from '../../app/operator/serviceLabel'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'
import { profileStore } from '../../app/stores/profileStore'
import { removeDownloadsOf } from '../../downloads/service/downloadManager'
import { markAccountDeleted } from '../../profiles/service/allProfiles'
import { getOwner } from '../../profiles/service/owner'
import { removeChanges } from '../../profiles/service/sync/waitingChanges'
import { removeTallies } from '../../profiles/service/taste/tally'
import { postToApp, serviceQuery } from './signIn/accountRequests'
import { forgetCredentials, signOut } from './signOut'

/** Gives the key of the text that says why it failed. */
type Outcome = 'error' | 'error_network' | undefined

let deletion: Promise<Outcome> | undefined

/** Whoever asks while a request is under way hears of its outcome. */
export function deleteAccount(): Promise<Outcome> {
  deletion ??= run().finally(() => {
    deletion = undefined
  })
  return deletion
}

async function run(): Promise<Outcome> {
  const { pass, userId } = authStore.getState()
  const account = getOwner()
  const service = serviceLabel()
  const { allProfiles } = profileStore.getState()
  // Without the list of profiles nothing could tell the other devices.
  if (!account || !allProfiles) return 'error'
  const response = await postToApp(`/register/delete?${serviceQuery()}`, { password: pass, user: userId }).catch(
    () => undefined,
  )
  if (!response) return 'error_network'
  const reply: { success?: unknown } | null = await response.json().catch(() => null)
  if (Number(reply?.success) !== 1) return 'error'

  // The viewer may have signed out by now, and somebody else in, or the same name in another service.
  const isSignedIn = () => getOwner() === account && serviceLabel() === service
  if (isSignedIn()) await markAccountDeleted()
  if (isSignedIn()) {
    signOut()
    forgetCredentials()
    Navigation.reset({ routes: [{ name: ScreenNames.Login, params: { autoLogin: false } }] })
  }
  removeChanges(({ owner }) => owner === account, service)
  void removeDownloadsOf(account, service).catch(() => {})
  for (const { id } of allProfiles.profiles ?? []) if (id) void removeTallies(id)
  return undefined
}
