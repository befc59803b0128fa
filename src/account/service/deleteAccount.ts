// Deletes the account for good, with all that this device keeps of it.

import { serviceLabel } from '../../app/operator/serviceLabel'
import { FAULT_TEXTS, readResponse } from '../../app/requests/serviceResponse'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'
import { profileStore } from '../../app/stores/profileStore'
import { removeDownloadsOf } from '../../downloads/service/downloadManager'
import { markAccountDeleted } from '../../profiles/service/allProfiles'
import { getOwner } from '../../profiles/service/owner'
import { removeChanges } from '../../profiles/service/sync/pendingChanges'
import { removeTallies } from '../../profiles/service/taste/tally'
import { postLogin, postToAppApi, serviceQuery } from './signIn/accountRequests'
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

/** A sign-in that is refused later than this rather has a new password. */
const LIKELY_GONE_MS = 300_000

/** The sign-in that was still good before a request whose answer was lost, and when that was by the page's clock. */
let unanswered = { signIn: '', at: 0 }

const isLikelyGone = (signIn: string) =>
  unanswered.signIn === signIn && performance.now() - unanswered.at < LIKELY_GONE_MS

/**
 * Asks the service, unless an earlier request has done it: what is gone can only be refused. The service refuses a
 * changed password in the same words, so that is a guess.
 */
async function askService(user: string, password: string): Promise<{ error?: string; isGuess?: boolean }> {
  const signIn = JSON.stringify([serviceLabel(), user, password])
  const login = await postLogin(user, password, 1)
  if (login.success && isDeleted(login.user)) return {}
  const isRefused = !login.success && !login.isUnanswered && login.code === 'error_credentials'
  if (isRefused && isLikelyGone(signIn)) return { isGuess: true }
  if (login.success) unanswered = { signIn, at: performance.now() }
  const request = postToAppApi(`/register/delete?${serviceQuery()}`, { password, user })
  const { outcome, status } = await readResponse(request, ({ success }) => Number(success) === 1)
  if (outcome === 'done') return {}
  if (outcome === 'refused' && status < 400) unanswered.signIn = ''
  return { error: outcome === 'refused' ? 'error' : FAULT_TEXTS[outcome] }
}

async function run(): Promise<Outcome> {
  const { pass, userId } = authStore.getState()
  const account = getOwner()
  const service = serviceLabel()
  const { allProfiles } = profileStore.getState()
  // Without the list of profiles nothing could tell the other devices.
  if (!account || !allProfiles) return 'error'
  const { error, isGuess } = await askService(userId, pass)
  if (error) return error

  // The viewer may have signed out by now, and somebody else in, or the same name in another service.
  const isSignedIn = () => getOwner() === account && serviceLabel() === service
  // The mark closes the account on every device, for good. Where it is gone, they find out when they sign in.
  if (isSignedIn() && !isGuess) await markAccountDeleted()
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
