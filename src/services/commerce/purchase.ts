// Buys a title. The service can't report the state of an order, so an unconfirmed one blocks new orders of the title.

import { backoffDelay } from '../../base/app/clocks/jitter'
import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { HttpError } from '../../base/app/requests/fetchWithTimeout'
import { FAULT_TEXTS } from '../../base/app/requests/serviceResponse'
import { authStore } from '../../base/app/stores/authStore'
import { onConnected } from '../../base/app/stores/deviceStore'
import { toastStore } from '../../base/app/stores/toastStore'
import { getTranslation } from '../../base/app/texts/texts'
import { withTabLock } from '../../base/host/stored/tabLock'
import type { ContentItem } from '../../base/schemas/contentItem'
import { refreshAccountData } from '../account/refreshAccountData'
import { outage, type SignInFailure } from '../account/signIn/signInResult'
import { toCatalogueItem } from '../content/catalogue/catalogueItems'
import { getStorageErrorKey } from '../content/fetchJson'
import { buildCommonShorthand } from '../diagnostics/reports/commonFields'
import { endOrder } from '../profiles/allProfiles'
import { getOwner } from '../profiles/owner'
import {
  announceOrder,
  creditsBeforePurchases,
  isAnnouncementLost,
  isCharged,
  isDeclined,
  openOrders,
  orderAgeSeconds,
} from './accountOrders'
import { refreshOffer } from './currentOffer'
import { hasPaidAccess } from './entitlements'
import { currentAccountKey, type PendingPurchase, removeOrder, saveOrder, storedOrders } from './pendingPurchase'
import { canAfford, getPricing } from './pricing'
import { accessEnd, recordEntitlement, recordedContentType } from './recordEntitlement'
import { refreshPurchases } from './refreshPurchases'
import { submitTransaction, type TransactionType } from './transaction'
import { withoutRoundingError } from './wallet'

/** `text` is translated. "open": the viewer can try again. */
export type PurchaseOutcome =
  { kind: 'paid' | 'refused' | 'open' | 'unconfirmed'; text: string } | { kind: 'insufficient'; price: number }

/**
 * After this time, the service is assumed to have finished with an order. Must be longer than the timeout of the
 * request.
 */
const MAX_PROCESSING_SECONDS = 90
/** An announced order must be sent within this time, because other devices may later consider it to be over. */
const MAX_SEND_DELAY_SECONDS = 30
/** Late charges are expected within this time. */
const LATE_CHARGE_SECONDS = 15 * 60
/** After this time a title can be ordered again although the credits don't explain its last order. */
const MAX_UNCERTAINTY_SECONDS = 24 * 3600
const FIRST_CHECK_SECONDS = 10
const RETRY_DELAYS_MS = { first: FIRST_CHECK_SECONDS * 1000, growth: 1.5, longest: 3600_000 }

const outcome = (kind: 'paid' | 'refused' | 'open' | 'unconfirmed', textKey?: string): PurchaseOutcome => ({
  kind,
  text: getTranslation(textKey || undefined),
})

let ordersInProgress = 0

/** Orders and checks must not overlap, not even in different tabs. */
const runExclusive = <Result>(work: () => Promise<Result>): Promise<Result> => withTabLock('purchase', work)

const isUnconfirmed = ({ state }: PendingPurchase) => state === 'sent'

export const hasOpenOrder = (): boolean => ordersInProgress > 0 || storedOrders().some(isUnconfirmed)

export const purchase = (item: ContentItem, kind: TransactionType): Promise<PurchaseOutcome> => {
  const account = currentAccountKey()
  const shownPrice = priceOf(item, kind)
  ordersInProgress += 1
  return runExclusive(() => placeOrder(account, item, kind, shownPrice)).finally(() => (ordersInProgress -= 1))
}

function priceOf(item: ContentItem, kind: TransactionType): number {
  const { rent, purchase } = getPricing(item, authStore.getState().user?.customer?.billing_currency)
  return kind === 'rental' ? rent : purchase
}

/** Checks the outcome of the open orders, and returns what it means for the offer of this item. */
export const checkOpenOrders = (item: ContentItem): Promise<PurchaseOutcome> => runExclusive(() => checkOffer(item))

async function checkOffer(item: ContentItem): Promise<PurchaseOutcome> {
  const { failure } = await settleOrders()
  const isUncharged = (order: PendingPurchase) => order.item._id === item._id && isCharged(order, false) === false
  const hasUnchargedOrder = failure === undefined && storedOrders().some(isUncharged)
  return blockingOutcome(item) ?? outcome('open', hasUnchargedOrder ? 'ppv_not_charged' : undefined)
}

/** Whether an order other than `ownId` may be paying for the title. */
const isOrdered = ({ _id }: ContentItem, ownId?: string): boolean =>
  openOrders().some(order => isUnconfirmed(order) && order.item._id === _id && order.id !== ownId)

/** The outcome that prevents an order of the title, if there is one. */
function blockingOutcome(item: ContentItem, ownId?: string): PurchaseOutcome | undefined {
  if (hasPaidAccess(item)) return outcome('paid', 'ppv_success')
  return isOrdered(item, ownId) ? outcome('unconfirmed', 'ppv_pending') : undefined
}

/**
 * The ids of orders that weren't sent, by title. The next order of the title reuses the id: a delayed write may
 * announce the first order again, and one payment could otherwise be recorded for both.
 */
const unsentOrderIds = new Map<string, string>()

/** `shownPrice`: the price that the viewer has accepted. */
async function placeOrder(
  account: string,
  item: ContentItem,
  kind: TransactionType,
  shownPrice: number,
): Promise<PurchaseOutcome> {
  if (currentAccountKey() !== account) return outcome('open')
  if (hasPaidAccess(item)) return outcome('paid', 'ppv_success')
  const [settled, isPriceCurrent] = await Promise.all([settleOrders(), refreshOffer(item)])
  const failure = settled.failure?.error ?? (isPriceCurrent ? undefined : getTranslation(getStorageErrorKey()))
  if (currentAccountKey() !== account || !buildCommonShorthand()) return outcome('open')
  const obstacle = blockingOutcome(item)
  if (obstacle) return obstacle
  const price = priceOf(toCatalogueItem(item), kind)
  const sentAt = serviceTimeSeconds()
  if (price <= 0 || accessEnd(kind, item.payperview?.rule, sentAt) <= sentAt) return outcome('open', 'ppv_unavailable')
  // The price or the viewer's currency has changed.
  if (price !== shownPrice) return outcome('open', 'ppv_not_charged')
  const balance = Number(authStore.getState().user?.wallet?.balance ?? 0)
  if (!canAfford(price, balance)) return { kind: 'insufficient', price }
  if (failure !== undefined) return { kind: 'open', text: failure }

  const id = unsentOrderIds.get(item._id) ?? Math.random().toString(36).slice(2)
  unsentOrderIds.set(item._id, id)
  const credits = creditsBeforePurchases()
  const pending: PendingPurchase = { id, account, item, kind, price, credits, sentAt, state: 'sent' }
  const unannounced = await announce(pending)
  const newObstacle = currentAccountKey() === account ? blockingOutcome(item, id) : outcome('open')
  // Another device has probably just paid, and its record isn't written yet.
  const isSpentElsewhere = !unannounced && creditsBeforePurchases() !== credits
  const maySend =
    !unannounced && !newObstacle && !isSpentElsewhere && serviceTimeSeconds() - sentAt <= MAX_SEND_DELAY_SECONDS
  if (maySend && saveOrder(pending)) {
    unsentOrderIds.delete(item._id)
    return sendOrder(pending)
  }
  void endOrder(id)
  if (newObstacle) return newObstacle
  if (unannounced) return { kind: 'open', text: unannounced.error }
  return isSpentElsewhere ? outcome('unconfirmed', 'ppv_pending') : outcome('open', 'ppv_not_charged')
}

/**
 * Returns why the order can't be sent. That needs an account that was read with it: another device may have overwritten
 * the announcement.
 */
async function announce(order: PendingPurchase, attempts = 0): Promise<SignInFailure | undefined> {
  const failure = (await announceOrder(order)) ? await readAccount() : outage(FAULT_TEXTS.outage)
  if (failure || !isAnnouncementLost(order)) return failure
  // From the second retry on, the storage probably returns an old copy.
  const pauseMs = attempts > 0 ? backoffDelay(attempts, { first: 500 }) : 0
  if (serviceTimeSeconds() + pauseMs / 1000 > order.sentAt + MAX_SEND_DELAY_SECONDS) return outage('ppv_not_charged')
  if (pauseMs > 0) await new Promise(resolve => setTimeout(resolve, pauseMs))
  return announce(order, attempts + 1)
}

async function sendOrder(pending: PendingPurchase): Promise<PurchaseOutcome> {
  const { account, item, kind, price } = pending
  const { user, userId, walletBalance } = authStore.getState()
  // The first call starts to measure the order's age.
  orderAgeSeconds(pending)
  let statusText = ''
  const response = await submitTransaction({
    userId,
    currencyIso3: user?.customer?.billing_currency ?? '',
    contentId: item._id,
    contentType: recordedContentType(item),
    reporting: { ...buildCommonShorthand(), content: [] },
    transactionType: kind,
  }).catch(error => {
    if (error instanceof HttpError) statusText = ` (${error.message})`
    return undefined
  })

  if (!response?.success) {
    // After a lost connection, browsers may send an order again automatically. The service may have charged the first
    // request and refused the second, so only the credits show what a refusal means.
    if (response) saveOrder({ ...pending, isRefused: true })
    const result = await checkOffer(item)
    if (response && result.kind === 'open') return { kind: 'refused', text: response.reason ?? '' }
    const isFailure = result.kind === 'open' || result.kind === 'unconfirmed'
    return isFailure && result.text ? { ...result, text: result.text + statusText } : result
  }
  // A payment must not be recorded for another account. It waits for the next sign-in of the account that has paid.
  if (currentAccountKey() !== account) saveOrder({ ...pending, state: 'paid' })
  else {
    recordPurchase(pending)
    // For display: the next refresh of the account brings the balance from the service.
    authStore.setState({ walletBalance: withoutRoundingError(walletBalance - price) })
  }
  return { kind: 'paid', text: response.reason ?? '' }
}

/**
 * Refreshes the account, and checks its open orders. `failure`: why the account couldn't be read. `retries` counts the
 * automatic checks since the account could last be read.
 */
async function settleOrders(retries = 0): Promise<{ failure?: SignInFailure; paid: PendingPurchase[] }> {
  const account = currentAccountKey()
  const failure = await readAccount()
  if (currentAccountKey() !== account) return { failure, paid: [] }
  const paid = resolveOrders(failure === undefined)
  scheduleNextCheck(failure, retries)
  return { failure, paid }
}

/**
 * Reads the wallet before the purchases, so that these explain the credits that another device has spent. If there is a
 * new record, the wallet is read again, as it may be older than the record.
 */
async function readAccount(): Promise<SignInFailure | undefined> {
  const recorded = creditsBeforePurchases(0)
  // The account isn't refreshed if `userId` names another one, because `userId` follows the input in the sign-in form.
  const isOwn = authStore.getState().userId === getOwner()
  const failure = isOwn ? await refreshAccountData() : outage('error_credentials')
  const isRead = await refreshPurchases(getOwner())
  if (failure || !isRead) return failure ?? outage(FAULT_TEXTS.outage)
  return creditsBeforePurchases(0) === recorded ? undefined : readAccount()
}

/**
 * Returns the orders that turned out to be paid. Expired orders are only dropped after all orders were checked, one at
 * a time and the oldest first, because the missing credits then count for the remaining orders.
 */
function resolveOrders(isAccountRead: boolean): PendingPurchase[] {
  const results: Record<Resolution, PendingPurchase[]> = { paid: [], open: [], expired: [] }
  for (const order of openOrders())
    if (isAccountRead || order.state === 'paid') results[resolveOrder(order)].push(order)
  const [oldest] = results.expired.sort((one, other) => one.sentAt - other.sentAt)
  if (oldest) dropOrder(oldest)
  const isDropped = oldest && !openOrders().some(({ id }) => id === oldest.id)
  return isDropped ? [...results.paid, ...resolveOrders(isAccountRead)] : results.paid
}

type Resolution = 'paid' | 'open' | 'expired'

function resolveOrder(order: PendingPurchase): Resolution {
  const { id, item, sentAt, state } = order
  if (state === 'paid') return recordPurchase(order)
  // The order is dropped if the title is already paid for, because the record of that purchase explains the missing
  // credits.
  if (hasPaidAccess(item)) {
    dropOrder(order)
    return 'open'
  }
  const isOver = order.isRefused || orderAgeSeconds(order) >= MAX_PROCESSING_SECONDS
  const isOwn = storedOrders().some(one => one.id === id)
  // If the title was ordered again, missing credits are attributed to the newer order.
  const isRepeated = openOrders().some(one => isUnconfirmed(one) && one.item._id === item._id && one.sentAt > sentAt)
  if (isRepeated) return 'open'
  const isPaid = isCharged(order, isOver && isUnconfirmed(order))
  if (isPaid === true) return recordPurchase(order)
  if (isPaid === false && isUnconfirmed(order)) {
    if (isOver) void endOrder(id)
    if (isOwn) saveOrder({ ...order, isChecked: true, state: isOver ? 'uncharged' : 'sent' })
    return 'open'
  }
  const isExpired =
    isUnconfirmed(order) && isPaid !== 'perhaps'
      ? serviceTimeSeconds() > sentAt + MAX_UNCERTAINTY_SECONDS
      : orderAgeSeconds(order) >= LATE_CHARGE_SECONDS
  return isExpired ? 'expired' : 'open'
}

function recordPurchase(order: PendingPurchase): 'paid' {
  const { id, item, kind, price } = order
  recordEntitlement({
    orderId: id,
    content: item,
    transactionType: kind,
    transactionAmount: price,
    ppvStart: serviceTimeSeconds(),
  })
  removeOrder(order)
  return 'paid'
}

function dropOrder(order: PendingPurchase): void {
  removeOrder(order)
  void endOrder(order.id)
}

let nextCheck: ReturnType<typeof setTimeout> | undefined

function scheduleNextCheck(failure: SignInFailure | undefined, retries: number): void {
  clearTimeout(nextCheck)
  nextCheck = undefined
  // Repeated sign-ins with a wrong password could lock the account. The next order or start checks the orders again.
  if (storedOrders().length === 0 || failure?.code === 'error_credentials') return
  // After a restart, the age of the orders isn't known before the service has reported the time.
  const delay = failure ? backoffDelay(retries, RETRY_DELAYS_MS) : Math.min(...storedOrders().map(checkDelay)) * 1000
  nextCheck = setTimeout(settlePendingPurchase, delay, failure ? retries + 1 : 0)
}

/** In seconds. A refused order is seldom charged late, so it is checked less and less often until it expires. */
function checkDelay(order: PendingPurchase): number {
  const age = orderAgeSeconds(order)
  if (!isDeclined(order)) return Math.max(FIRST_CHECK_SECONDS, age / 5)
  // A check is due when the order expires: while a late charge isn't noticed, another device may pay again.
  const untilExpiry = age < LATE_CHARGE_SECONDS ? LATE_CHARGE_SECONDS - age : Infinity
  return Math.max(FIRST_CHECK_SECONDS, Math.min(4 * age, untilExpiry))
}

/** A message tells the viewer of payments that were confirmed late. */
export const settlePendingPurchase = (retries?: number): Promise<void> =>
  runExclusive(async () => {
    const { paid } = storedOrders().length > 0 ? await settleOrders(retries) : { paid: [] }
    for (const { item } of paid)
      toastStore.getState().showToast('ppv_success', 'success', { subtitle: item.name, subtitleLiteral: true })
  })

onConnected(() => void (nextCheck && settlePendingPurchase()))
