import { serviceTimeMs, serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isWeb } from '../../../base/app/device/platform'
import { authStore } from '../../../base/app/stores/authStore'
import { retrieveJson, storeJson, webCacheSet } from '../../../base/app/stores/jsonStorage'
import { ALL_PROFILES_FILE } from '../../profiles/documents/fileNames'
import { forgetKnownDocuments } from '../../profiles/documents/knownDocuments'
import { getOwner, setOwner } from '../../profiles/owner'
import { setPresignedPair } from '../../profiles/storage/presignedCache'
import { clearAccount } from '../signOut'
import type { LoginResponse } from './accountRequests'

/** The signed-in account, otherwise the one whose user name is stored on this device. */
export const lastAccount = async () => getOwner() || ((await retrieveJson<string>('UserID')) ?? '')

/** Makes `username` the current account. `before` may be another account that hasn't signed out. */
export function switchAccount(username: string, before: string): void {
  if (before && before !== username) clearAccount(before)
  setOwner(username)
}

export function rememberAccount(username: string, password: string, response: LoginResponse): void {
  storeAccountRecord(username, response)
  const sessionJwt = newSessionToken()
  authStore.setState({ userId: username, pass: password, sessionJwt, accountLoadedTimestamp: serviceTimeSeconds() })
  if (isWeb()) void webCacheSet('user', response.user)
  void storeJson('UserID', username)
  void storeJson('Pass', password)
  void storeJson('AutoLogin', true)
  void storeJson('SessionToken', sessionJwt)
}

/** Stores the credentials of a new account. An incomplete pair is ignored. */
export function rememberCredentials(userId: string, pass: string): void {
  if (!userId || !pass) return
  forgetKnownDocuments(userId)
  authStore.setState({ userId, pass, autoLogin: true })
  void storeJson('UserID', userId)
  void storeJson('Pass', pass)
  void storeJson('AutoLogin', true)
}

export function storeAccountRecord(username: string, { user, profiles }: LoginResponse): void {
  authStore.setState(({ walletBalance }) => ({ user, walletBalance: Number(user.wallet?.balance ?? walletBalance) }))
  void storeJson('BillingCountry', user.customer?.billing_country ?? '')
  if (profiles) setPresignedPair(username, ALL_PROFILES_FILE, profiles.get, profiles.put)
}

// Distinguishes the searches of different sign-ins.
function newSessionToken(): string {
  const digits = () => Math.random().toString(36).slice(2)
  return `${serviceTimeMs().toString(36)}-${digits()}${digits()}`
}
