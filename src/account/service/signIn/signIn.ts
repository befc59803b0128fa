// The one road of every sign-in: where the device is, whether the service knows the account, what the account's status
// and its product allow. Failures are results, never exceptions.
import { isPersonalDevice, isPhone, isPWA, isTablet, isWeb } from '../../../app/device/platform'
import { HttpError } from '../../../app/requests/fetchWithTimeout'
import { getLoadErrorKey } from '../../../app/requests/serviceResponse'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { retrieveJson, webCacheGet } from '../../../app/stores/jsonStorage'
import { profileStore } from '../../../app/stores/profileStore'
import { invalidateForNewCustomer } from '../../../profiles/service/documents/knownDocuments'
import { readLocalCopy } from '../../../profiles/service/documents/localCopies'
import { getOwner } from '../../../profiles/service/owner'
import { getProfiles } from '../../../profiles/service/profileDocuments'
import { clearPresignedCache } from '../../../profiles/service/storage/presignedCache'
import type { AccountUser } from '../../../schemas/account'
import { checkIpLock } from './accessRules'
import { announceFirstUse, postLogin, registerDeviceToken } from './accountRequests'
import { closedRefusal, statusRefusal } from './accountStatus'
import { DEFAULT_LOCATION, fetchIpAddress, getUserLocation, lastLocation } from './deviceLocation'
import { getProduct, isAccountMarkedDeleted, refreshProduct } from './productStep'
import { lastAccount, rememberAccount, switchAccount } from './rememberAccount'
import { beginSignIn, createSignInGuard, type IsCurrent } from './signInNumber'
import { ACCEPTED, noAnswer, OVERTAKEN, refusal, type SignInResult } from './signInResult'

type SignInRequest = {
  username: string
  password: string
  /** Checks an account that is signed in. Only what its record or its product says can refuse it then. */
  checkUser?: boolean
  /** Signs in again whom the device has let in by itself: what runs for that account goes on. */
  isLetIn?: boolean
  /** How often the service is tried. */
  retryCount?: number
}

type Attempt = SignInRequest & { isCurrent: IsCurrent }

// A television can't do without its connection.
const signsInOffline = () => isPersonalDevice() && !deviceStore.getState().isConnectedToNetwork

/**
 * A sign-in overtakes the one before it, unless the account is in already. A check overtakes nothing, and has nothing to
 * say once it is overtaken.
 */
export async function getUserIp(request: SignInRequest): Promise<SignInResult> {
  const { checkUser, isLetIn } = request
  const isCurrent = checkUser || isLetIn ? createSignInGuard() : beginSignIn()
  const answer = await locateAndSignIn({ ...request, isCurrent }).catch(error => noAnswer(getLoadErrorKey(error)))
  const result = isCurrent() ? answer : OVERTAKEN
  // Who is in stays, unless somebody says no.
  return checkUser && result.isUnanswered ? ACCEPTED : result
}

async function locateAndSignIn(attempt: Attempt): Promise<SignInResult> {
  if (signsInOffline()) return loginUser(attempt, DEFAULT_LOCATION.country, '')

  let fault = 'error_ipaddress'
  const asked = fetchIpAddress().catch(error => {
    if (error instanceof HttpError) fault = getLoadErrorKey(error)
  })
  const [ipAddress, found] = await Promise.all([asked, getUserLocation()])
  if (!attempt.isCurrent()) return OVERTAKEN
  if (!ipAddress) return noAnswer(fault)
  deviceStore.setState({ ipAddress })

  const place = found ?? (await lastLocation())
  if (!attempt.isCurrent()) return OVERTAKEN
  appStore.setState(place)
  const result = await loginUser(attempt, place.country, ipAddress)
  if (found || result.success || result.code !== 'error_country') return result
  // Nobody has said that the viewer is abroad, but the last rule may still refuse.
  const { product } = appStore.getState()
  const lock = product ? checkIpLock(product, ipAddress) : ACCEPTED
  return lock.success ? noAnswer('error_network') : lock
}

async function loginUser(attempt: Attempt, country: string, ipAddress: string): Promise<SignInResult> {
  const { username, password, checkUser, retryCount, isCurrent } = attempt
  if (signsInOffline() && (await isRemembered(attempt))) return signInFromCopies(attempt)

  if (!isCurrent()) return OVERTAKEN
  clearPresignedCache()
  const [reply, before] = await Promise.all([postLogin(username, password, retryCount), lastAccount()])
  if (!isCurrent()) return OVERTAKEN
  if (!reply.success) return checkUser ? ACCEPTED : reply
  const { user } = reply
  const closed = closedRefusal(user)
  if (closed) return closed

  switchAccount(username, before)
  // Also when the status refuses: once the subscription is renewed, the next start signs in by itself.
  rememberAccount(username, password, reply)
  const refused = statusRefusal(user)
  if (refused) return refused

  await makeDeviceKnown(user, attempt)
  if (!isCurrent()) return OVERTAKEN
  if (checkUser && (user.status === 'pending' || isPersonalDevice())) {
    await refreshProduct(user, isCurrent)
    return ACCEPTED
  }
  // Nobody has sold this customer anything yet. Whoever is watching isn't sent away by a gap in the record.
  if (!checkUser && !attempt.isLetIn && !user.base_product?.product?._id) return refusal('error_product')
  invalidateForNewCustomer(username, user.customer?._id)
  return getProduct(user, country, ipAddress, username, before === username)
}

async function makeDeviceKnown(user: AccountUser, { username, isCurrent }: Attempt): Promise<void> {
  const { deviceToken, uniqueId, model } = deviceStore.getState()
  const isPending = user.status === 'pending'
  if (isPending && !user.customer) return
  const takesPush = (isPhone() || isTablet()) && !isPWA()
  const needsToken = isPending || !user.tokens?.some(({ uuid }) => uuid === uniqueId)
  // Nobody needs either to watch, and the next sign-in makes up for it.
  if (takesPush && needsToken) await registerDeviceToken(deviceToken, username, uniqueId, model).catch(() => {})
  if (isPending && isCurrent()) await announceFirstUse(user).catch(() => {})
}

async function isRemembered({ username, password }: Attempt): Promise<boolean> {
  const [userId, pass] = await Promise.all([retrieveJson('UserID'), retrieveJson('Pass')])
  // Credentials that were deleted are stored as empty texts, which an empty form would match.
  if (username === '' || userId !== username || pass !== password) return false
  // They outlast a sign-out, but the account's profiles don't, and without those there is nobody to choose.
  return Boolean(await readLocalCopy({ owner: username }))
}

async function signInFromCopies({ username, isCurrent }: Attempt): Promise<SignInResult> {
  if (!isCurrent()) return OVERTAKEN
  switchAccount(username, getOwner())
  const [document, user, product, billingCountry] = await Promise.all([
    getProfiles(username).catch(() => undefined),
    isWeb() && webCacheGet('user'),
    isWeb() && webCacheGet('product'),
    retrieveJson<string>('BillingCountry'),
  ])
  if (!isCurrent()) return OVERTAKEN
  if (isAccountMarkedDeleted(document)) return refusal('error_delete')
  if (user) authStore.setState({ user })
  else authStore.setState({ billingCountry: billingCountry || undefined })
  if (product) appStore.setState({ product })
  profileStore.getState().setAllProfiles(document)
  return ACCEPTED
}
