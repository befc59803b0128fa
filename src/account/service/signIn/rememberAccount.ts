// What the application keeps of an account that the service has accepted.

import { serviceTimeSeconds } from '../../../app/clocks/serviceClock'
import { isWeb } from '../../../app/device/platform'
import { authStore } from '../../../app/stores/authStore'
import { retrieveJson, storeJson, webCacheSet } from '../../../app/stores/jsonStorage'
import { ALL_PROFILES_FILE } from '../../../profiles/service/documents/fileNames'
import { forgetKnownDocuments } from '../../../profiles/service/documents/knownDocuments'
import { getOwner, setOwner } from '../../../profiles/service/owner'
import { setPresignedPair } from '../../../profiles/service/storage/presignedCache'
import { clearAccount } from '../signOut'
import type { LoginReply } from './accountRequests'

/** Whose things the device holds: the account that is signed in, else that of the last run. */
export const lastAccount = async () => getOwner() || ((await retrieveJson<string>('UserID')) ?? '')

/** Anybody can sign in without the account `before` having signed out: by the form, or by the address. */
export function switchAccount(username: string, before: string): void {
  if (before && before !== username) clearAccount(before)
  setOwner(username)
}

export function rememberAccount(username: string, password: string, reply: LoginReply): void {
  storeAccountRecord(username, reply)
  const sessionJwt = newSessionToken()
  authStore.setState({ userId: username, pass: password, sessionJwt, accountLoadedTimestamp: serviceTimeSeconds() })
  if (isWeb()) void webCacheSet('user', reply.user)
  void storeJson('UserID', username)
  void storeJson('Pass', password)
  void storeJson('AutoLogin', true)
  void storeJson('SessionToken', sessionJwt)
}

/** Of an account that was just made: the next page signs it in. Half an answer would mix it with the account before. */
export function rememberCredentials(userId: string, pass: string): void {
  if (!userId || !pass) return
  forgetKnownDocuments(userId)
  authStore.setState({ userId, pass, autoLogin: true })
  void storeJson('UserID', userId)
  void storeJson('Pass', pass)
  void storeJson('AutoLogin', true)
}

export function storeAccountRecord(username: string, { user, profiles }: LoginReply): void {
  authStore.setState(({ walletBalance }) => ({ user, walletBalance: Number(user.wallet?.balance ?? walletBalance) }))
  void storeJson('BillingCountry', user.customer?.billing_country ?? '')
  if (profiles) setPresignedPair(username, ALL_PROFILES_FILE, profiles.get, profiles.put)
}

// It tells the searches of one sign-in from those of another, and opens nothing.
function newSessionToken(): string {
  const digits = () => Math.random().toString(36).slice(2)
  return `${Date.now().toString(36)}-${digits()}${digits()}`
}
