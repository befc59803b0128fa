import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { serviceSlug } from '../../base/app/operator/serviceSlug'
import { FAULT_TEXTS, readResponse } from '../../base/app/requests/serviceResponse'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { authStore } from '../../base/app/stores/authStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { removeAccountDownloads } from '../downloads/downloadManager'
import { markAccountDeleted } from '../profiles/allProfiles'
import { getOwner } from '../profiles/owner'
import { removePendingChanges } from '../profiles/sync/pendingChanges'
import { removeTallies } from '../profiles/taste/tally'
import { postLogin, postToAppApi, serviceQuery } from './signIn/accountRequests'
import { isDeleted } from './signIn/accountStatus'
import { forgetCredentials, signOut } from './signOut'

/** The text key of the error. Undefined if the account is deleted, or probably is. */
type Outcome = string | undefined

let deletion: Promise<Outcome> | undefined

export function deleteAccount(): Promise<Outcome> {
  deletion ??= run().finally(() => {
    deletion = undefined
  })
  return deletion
}

/** Within this time after a deletion whose outcome is unknown, refused credentials count as a deleted account. */
const LIKELY_GONE_MS = 300_000

/** The last deletion request with valid credentials. Cleared when the service refuses a deletion. */
let unconfirmedRequest = { credentials: '', at: 0 }

const isLikelyGone = (credentials: string) =>
  unconfirmedRequest.credentials === credentials && elapsedTimeMs() - unconfirmedRequest.at < LIKELY_GONE_MS

/** `isGuess`: the account is probably deleted, but may still exist. */
async function requestDeletion(user: string, password: string): Promise<{ error?: string; isGuess?: boolean }> {
  const credentials = JSON.stringify([serviceSlug(), user, password])
  const login = await postLogin(user, password, 1)
  if (login.success && isDeleted(login.user)) return {}
  const isRefused = !login.success && login.code === 'error_credentials'
  if (isRefused && isLikelyGone(credentials)) return { isGuess: true }
  if (login.success) unconfirmedRequest = { credentials, at: elapsedTimeMs() }
  const request = postToAppApi(`/register/delete?${serviceQuery()}`, { password, user })
  const { outcome, isServiceRefusal } = await readResponse(request, ({ success }) => Number(success) === 1)
  if (outcome === 'done') return {}
  if (isServiceRefusal) unconfirmedRequest.credentials = ''
  return { error: outcome === 'refused' ? 'error' : FAULT_TEXTS[outcome] }
}

async function run(): Promise<Outcome> {
  const { pass, userId } = authStore.getState()
  const account = getOwner()
  const service = serviceSlug()
  const { allProfiles } = profileStore.getState()
  // Without the list of profiles, it is unknown whose data to delete from this device.
  if (!account || !allProfiles) return 'error'
  const { error, isGuess } = await requestDeletion(userId, pass)
  if (error) return error

  // Meanwhile another account may have signed in, or the same user name in another service.
  const isSignedIn = () => getOwner() === account && serviceSlug() === service
  // The mark blocks the account on other devices, too, so a guess isn't enough for it.
  if (isSignedIn() && !isGuess) await markAccountDeleted()
  if (isSignedIn()) {
    signOut()
    forgetCredentials()
    Navigation.reset({ routes: [{ name: ScreenNames.Login, params: { autoLogin: false } }] })
  }
  removePendingChanges(({ owner }) => owner === account, service)
  void removeAccountDownloads(account, service).catch(() => {})
  for (const { id } of allProfiles.profiles ?? []) if (id) void removeTallies(id)
  return undefined
}
