// Deletes the account for good, with all that this device keeps of it.

import { serviceLabel } from '../../app/operator/serviceLabel'
import { FAULT_TEXTS, readAnswer } from '../../app/requests/serviceAnswer'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'
import { profileStore } from '../../app/stores/profileStore'
import { removeDownloadsOf } from '../../downloads/service/downloadManager'
import { markAccountDeleted } from '../../profiles/service/allProfiles'
import { getOwner } from '../../profiles/service/owner'
import { removeChanges } from '../../profiles/service/sync/waitingChanges'
import { removeTallies } from '../../profiles/service/taste/tally'
import { postLogin, postToApp, serviceQuery } from './signIn/accountRequests'
import { isDeleted } from './signIn/accountStatus'
import { forgetCredentials, signOut } from './signOut'

/** The key of the text that says why it failed. */
type Outcome = string | undefined

let deletion: Promise<Outcome> | undefined

/** Whoever asks while a request is under way hears of its outcome. */
export function deleteAccount(): Promise<Outcome> {
  deletion ??= run().finally(() => {
    deletion = undefined
  })
  return deletion
}

/** The sign-in that was still good before a request whose answer was lost. */
let unanswered = ''

/** Asks the service, unless an earlier request has done it: what is gone can only be refused. */
async function askService(user: string, password: string): Promise<Outcome> {
  const signIn = JSON.stringify([serviceLabel(), user, password])
  const login = await postLogin(user, password, 1)
  if (login.ok ? isDeleted(login.user) : login.code === 'error_credentials' && unanswered === signIn) return undefined
  if (login.ok) unanswered = signIn
  const request = postToApp(`/register/delete?${serviceQuery()}`, { password, user })
  const { outcome, status } = await readAnswer(request, ({ success }) => Number(success) === 1)
  if (outcome === 'done') return undefined
  if (outcome === 'refused' && status < 400) unanswered = ''
  return outcome === 'refused' || outcome === 'signedOut' ? 'error' : FAULT_TEXTS[outcome]
}

async function run(): Promise<Outcome> {
  const { pass, userId } = authStore.getState()
  const account = getOwner()
  const service = serviceLabel()
  const { allProfiles } = profileStore.getState()
  // Without the list of profiles nothing could tell the other devices.
  if (!account || !allProfiles) return 'error'
  const error = await askService(userId, pass)
  if (error) return error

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
