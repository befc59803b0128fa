// Signs in an account. Failures are results, not exceptions.
import { isPersonalDevice, isPhone, isPWA, isTablet, isWeb } from '../../../base/app/device/platform'
import { HttpError } from '../../../base/app/requests/fetchWithTimeout'
import { getLoadErrorKey, meaningOfLoadError } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { retrieveJson, webCacheGet } from '../../../base/app/stores/jsonStorage'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { AccountUser } from '../../../base/schemas/account'
import { invalidateForNewCustomer } from '../../profiles/documents/knownDocuments'
import { readLocalCopy } from '../../profiles/documents/localCopies'
import { getOwner } from '../../profiles/owner'
import { getProfiles } from '../../profiles/profileDocuments'
import { clearPresignedCache } from '../../profiles/storage/presignedCache'
import { announceFirstUse, postLogin, registerDeviceToken } from './accountRequests'
import { closedAccountRefusal, statusRefusal } from './accountStatus'
import { fetchIpAddress, type LocationLookup, locateDevice } from './deviceLocation'
import { getProduct, isAccountMarkedDeleted, refreshProduct } from './productCheck'
import { lastAccount, rememberAccount, switchAccount } from './rememberAccount'
import { beginSignIn, createSignInGuard, type IsCurrent } from './signInGuard'
import { ACCEPTED, OVERTAKEN, outage, refusal, requestRefusal, type SignInResult } from './signInResult'

type SignInRequest = {
  username: string
  password: string
  /** Checks a signed-in account. Refused credentials don't count as a failure then. */
  checkUser?: boolean
  /** Repeats a sign-in that was made without a connection. Unlike a new sign-in, it doesn't cancel other ones. */
  repeatsOfflineSignIn?: boolean
  /** The largest number of login requests during an outage. */
  retryCount?: number
}

type Attempt = SignInRequest & { isCurrent: IsCurrent }

// Televisions can't sign in without a connection.
const signsInOffline = () => isPersonalDevice() && !deviceStore.getState().isConnectedToNetwork

/** A sign-in cancels the one before it, which then returns `OVERTAKEN`. Checks and repeated sign-ins cancel nothing. */
export async function getUserIp(request: SignInRequest): Promise<SignInResult> {
  const { checkUser, repeatsOfflineSignIn } = request
  const isCurrent = checkUser || repeatsOfflineSignIn ? createSignInGuard() : beginSignIn()
  const attemptResult = await locateAndSignIn({ ...request, isCurrent }).catch(error => {
    // A 404 that arrives here counts as an outage.
    const fail = meaningOfLoadError(error) === 'refused' ? requestRefusal : outage
    return fail(getLoadErrorKey(error))
  })
  const result = isCurrent() ? attemptResult : OVERTAKEN
  return checkUser && result.cause !== 'accountRefused' ? ACCEPTED : result
}

async function locateAndSignIn(attempt: Attempt): Promise<SignInResult> {
  if (signsInOffline()) return loginUser(attempt, '')

  let failure = outage('error_ipaddress')
  const ipLookup = fetchIpAddress().catch(error => {
    const fail = meaningOfLoadError(error) === 'outage' ? outage : requestRefusal
    if (error instanceof HttpError) failure = fail(getLoadErrorKey(error))
  })
  const [ipAddress, location] = await Promise.all([ipLookup, locateDevice(attempt.isCurrent)])
  if (!attempt.isCurrent()) return OVERTAKEN
  if (!ipAddress) return failure
  deviceStore.setState({ ipAddress })
  return loginUser(attempt, ipAddress, location)
}

async function loginUser(attempt: Attempt, ipAddress: string, location?: LocationLookup): Promise<SignInResult> {
  const { username, password, checkUser, retryCount, isCurrent } = attempt
  if (signsInOffline() && (await isRemembered(attempt))) return signInFromCopies(attempt)

  if (!isCurrent()) return OVERTAKEN
  clearPresignedCache()
  const [response, before] = await Promise.all([postLogin(username, password, retryCount), lastAccount()])
  if (!isCurrent()) return OVERTAKEN
  if (!response.success) return checkUser ? ACCEPTED : response
  const { user } = response
  const closed = closedAccountRefusal(user)
  if (closed) return closed

  switchAccount(username, before)
  // The credentials are stored even if the status is refused: once the subscription is renewed, the next start can sign
  // in automatically.
  rememberAccount(username, password, response)
  const refused = statusRefusal(user)
  if (refused) return refused

  await registerDevice(user, attempt)
  if (!isCurrent()) return OVERTAKEN
  if (checkUser && (user.status === 'pending' || isPersonalDevice())) {
    await refreshProduct(user, isCurrent)
    return ACCEPTED
  }
  // A signed-in viewer isn't refused if the account's record lacks the product.
  if (!checkUser && !attempt.repeatsOfflineSignIn && !user.base_product?.product?._id) return refusal('error_product')
  invalidateForNewCustomer(username, user.customer?._id)
  return getProduct(user, ipAddress, username, before === username, location)
}

async function registerDevice(user: AccountUser, { username, isCurrent }: Attempt): Promise<void> {
  const { deviceToken, uniqueId, model } = deviceStore.getState()
  const isPending = user.status === 'pending'
  if (isPending && !user.customer) return
  const takesPush = (isPhone() || isTablet()) && !isPWA()
  const needsToken = isPending || !user.tokens?.some(({ uuid }) => uuid === uniqueId)
  // Playback doesn't need these requests, so failures are ignored.
  if (takesPush && needsToken) await registerDeviceToken(deviceToken, username, uniqueId, model).catch(() => {})
  if (isPending && isCurrent()) await announceFirstUse(user).catch(() => {})
}

async function isRemembered({ username, password }: Attempt): Promise<boolean> {
  const [userId, pass] = await Promise.all([retrieveJson('UserID'), retrieveJson('Pass')])
  // An empty form doesn't count: it would match deleted credentials, which are stored as empty strings.
  if (username === '' || userId !== username || pass !== password) return false
  // Credentials that have outlasted a sign-out don't count: the copy of the account's profiles was deleted then.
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
