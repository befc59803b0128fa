// One press buys once. The service charges as often as it is asked and can't be asked about an order, so one without a yes
// or no is never repeated: the credits tell whether it was paid. Until that is certain, its title can't be ordered on any
// of the account's devices.
import { refreshAccountData } from '../../account/service/refreshAccountData'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { HttpError } from '../../app/requests/fetchWithTimeout'
import { FAULT_TEXTS } from '../../app/requests/serviceResponse'
import { authStore } from '../../app/stores/authStore'
import { toastStore } from '../../app/stores/toastStore'
import { getTranslation } from '../../app/texts/texts'
import { toCatalogueItem } from '../../content/catalogue/catalogueItems'
import { getStorageErrorKey } from '../../content/fetchJson'
import { buildCommonShorthand } from '../../diagnostics/service/reports/commonFields'
import { withTabLock } from '../../host/stored/tabLock'
import { endOrder } from '../../profiles/service/allProfiles'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import {
  announceOrder,
  creditsBeforePurchases,
  creditsForNewOrder,
  isCharged,
  openOrders,
  orderAgeSeconds,
} from './accountOrders'
import { refreshOffer } from './currentOffer'
import { isEntitled } from './entitlements'
import { currentAccountKey, type PendingPurchase, removeOrder, saveOrder, storedOrders } from './pendingPurchase'
import { canAfford, getPricing } from './pricing'
import { accessEnd, recordEntitlement, recordedContentType } from './recordEntitlement'
import { refreshPurchases } from './refreshPurchases'
import { submitTransaction, type TransactionType } from './transaction'
import { withoutRoundingError } from './wallet'

/** Texts are in the viewer's language. After "open" nothing was charged, and the offer holds as before. */
export type PurchaseOutcome =
  { kind: 'paid' | 'refused' | 'open' | 'unconfirmed'; text: string } | { kind: 'insufficient'; price: number }

/** No service works on an order for longer. The application waits 30 seconds for an answer, and gateways about a minute. */
const LONGEST_ORDER_SECONDS = 90
/** After it was announced: by its date other devices take it for over, and this one may have slept since. */
const SENT_WITHIN_SECONDS = 30
/** For so long a charge that comes late is still taken for the order's. */
const LATE_CHARGE_SECONDS = 15 * 60
/** For so long a title waits whose order the credits don't explain: some may have been added meanwhile. */
const LONGEST_DOUBT_SECONDS = 24 * 3600
/** Before the first look at what became of an order. The next ones come ever more seldom. */
const FIRST_LOOK_SECONDS = 10

const outcome = (kind: 'paid' | 'refused' | 'open' | 'unconfirmed', textKey?: string): PurchaseOutcome => ({
  kind,
  text: getTranslation(textKey || undefined),
})

let ordering = 0

/** Orders and enquiries never overlap, whichever dialog or tab asks. */
const runExclusive = <Result>(work: () => Promise<Result>): Promise<Result> => withTabLock('purchase', work)

const isInDoubt = ({ state }: PendingPurchase) => state === 'sent'

/** Something was ordered, here or before a restart, whose end isn't known yet. */
export const hasOpenOrder = (): boolean => ordering > 0 || storedOrders().some(isInDoubt)

export const purchase = (item: ContentItem, kind: TransactionType): Promise<PurchaseOutcome> => {
  const account = currentAccountKey()
  const shown = priceOf(item, kind)
  ordering += 1
  return runExclusive(() => order(account, item, kind, shown)).finally(() => (ordering -= 1))
}

function priceOf(item: ContentItem, kind: TransactionType): number {
  const { rent, purchase } = getPricing(item, authStore.getState().user?.customer?.billing_currency)
  return kind === 'rental' ? rent : purchase
}

/** Finds out what became of the open orders, and tells what that means for the offer of this item. It orders nothing. */
export const checkOpenOrders = (item: ContentItem): Promise<PurchaseOutcome> => runExclusive(() => standing(item))

async function standing(item: ContentItem): Promise<PurchaseOutcome> {
  const { failure } = await settle()
  const isUncharged = (order: PendingPurchase) => order.item._id === item._id && isCharged(order, false) === false
  const isKnown = failure === undefined && storedOrders().some(isUncharged)
  return obstacleTo(item) ?? outcome('open', isKnown ? 'ppv_not_charged' : undefined)
}

/** Whether another order than `own` may be paying for the title. */
const isOrdered = ({ _id }: ContentItem, own?: string): boolean =>
  openOrders().some(order => isInDoubt(order) && order.item._id === _id && order.id !== own)

/** Why the title can't be ordered now. */
function obstacleTo(item: ContentItem, own?: string): PurchaseOutcome | undefined {
  if (isEntitled(item)) return outcome('paid', 'ppv_success')
  return isOrdered(item, own) ? outcome('unconfirmed', 'ppv_pending') : undefined
}

/** `shown` is the price that the viewer has agreed to. */
async function order(
  account: string,
  item: ContentItem,
  kind: TransactionType,
  shown: number,
): Promise<PurchaseOutcome> {
  if (currentAccountKey() !== account) return outcome('open')
  if (isEntitled(item)) return outcome('paid', 'ppv_success')
  const [settled, isRenewed] = await Promise.all([settle(), refreshOffer(item)])
  const failure = settled.failure ?? (isRenewed ? undefined : getTranslation(getStorageErrorKey()))
  if (currentAccountKey() !== account || !buildCommonShorthand()) return outcome('open')
  const obstacle = obstacleTo(item)
  if (obstacle) return obstacle
  const price = priceOf(toCatalogueItem(item), kind)
  const sentAt = serviceTimeSeconds()
  if (price <= 0 || accessEnd(kind, item.payperview?.rule, sentAt) <= sentAt) return outcome('open', 'ppv_unavailable')
  // Another price holds by now, or another currency: the offer shows it from now on.
  if (price !== shown) return outcome('open', 'ppv_not_charged')
  const balance = Number(authStore.getState().user?.wallet?.balance ?? 0)
  if (!canAfford(price, balance)) return { kind: 'insufficient', price }
  if (failure !== undefined) return { kind: 'open', text: failure }

  const id = Math.random().toString(36).slice(2)
  const known = creditsBeforePurchases()
  const credits = creditsForNewOrder()
  const pending: PendingPurchase = { id, account, item, kind, price, credits, sentAt, state: 'sent' }
  const fault = (await announceOrder(pending)) ? await readAccount() : getTranslation(FAULT_TEXTS.outOfOrder)
  const overtaken = currentAccountKey() === account ? obstacleTo(item, id) : outcome('open')
  // Another device has just paid, and its record is still on its way.
  const isSpentElsewhere = fault === undefined && creditsBeforePurchases() !== known
  const isDue =
    fault === undefined && !overtaken && !isSpentElsewhere && serviceTimeSeconds() - sentAt <= SENT_WITHIN_SECONDS
  if (isDue && saveOrder(pending)) return send(pending)
  void endOrder(id)
  if (overtaken) return overtaken
  if (fault !== undefined) return { kind: 'open', text: fault }
  return isSpentElsewhere ? outcome('unconfirmed', 'ppv_pending') : outcome('open', 'ppv_not_charged')
}

async function send(pending: PendingPurchase): Promise<PurchaseOutcome> {
  const { account, item, kind, price } = pending
  const { user, userId, walletBalance } = authStore.getState()
  // Its age counts from here.
  orderAgeSeconds(pending)
  let fault = ''
  const reply = await submitTransaction({
    userId,
    currencyIso3: user?.customer?.billing_currency ?? '',
    contentId: item._id,
    contentType: recordedContentType(item),
    reporting: { ...buildCommonShorthand(), content: [] },
    transactionType: kind,
  }).catch(error => {
    if (error instanceof HttpError) fault = ` (${error.message})`
    return undefined
  })

  if (!reply) {
    const result = await standing(item)
    const isFailure = result.kind === 'open' || result.kind === 'unconfirmed'
    return isFailure && result.text ? { ...result, text: result.text + fault } : result
  }
  if (!reply.success) giveUp(pending)
  // What an account has paid for is never written to another one: it waits for that account's next sign-in.
  else if (currentAccountKey() !== account) saveOrder({ ...pending, state: 'paid' })
  else {
    grant(pending)
    // Only what dialogs show: the next look at the account brings the service's own balance.
    authStore.setState({ walletBalance: withoutRoundingError(walletBalance - price) })
  }
  return { kind: reply.success ? 'paid' : 'refused', text: reply.reason ?? '' }
}

/** Reads the account, and finds out what became of its open orders. `failure`: why it couldn't be read. */
async function settle(): Promise<{ failure?: string; paid: PendingPurchase[] }> {
  const account = currentAccountKey()
  const failure = await readAccount()
  if (currentAccountKey() !== account) return { failure, paid: [] }
  const paid = openOrders().filter(order => (order.state === 'paid' || failure === undefined) && judge(order))
  lookAgainLater(failure === undefined)
  return { failure, paid }
}

/**
 * Wallet and purchases, in this order: so what another device has spent is explained by its order or its record. When a
 * record has just come, the wallet may be older than it.
 */
async function readAccount(): Promise<string | undefined> {
  const recorded = creditsBeforePurchases(0)
  // The name that is sent follows the sign-in form, and may be another account's by now.
  const isOwn = authStore.getState().userId === getOwner()
  const failure = isOwn ? await refreshAccountData() : getTranslation('error_credentials')
  const isRead = await refreshPurchases(getOwner())
  // The account itself has just answered, so the viewer's connection isn't to blame.
  if (failure !== undefined || !isRead) return failure ?? getTranslation(FAULT_TEXTS.outOfOrder)
  return creditsBeforePurchases(0) === recorded ? undefined : readAccount()
}

/** True when it turned out to be paid. */
function judge(order: PendingPurchase): boolean {
  const { id, item, sentAt, state } = order
  if (state === 'paid') return grant(order)
  // Bought on another device since: the credits that are gone were spent there.
  if (isEntitled(item)) return giveUp(order)
  const isOver = orderAgeSeconds(order) >= LONGEST_ORDER_SECONDS
  const isOwn = storedOrders().some(one => one.id === id)
  // Another device finds it out by itself if it can, and so does a newer order of the title.
  if (isOwn ? !isInDoubt(order) && isOrdered(item, id) : !isOver) return false
  const isPaid = isCharged(order, isOver && isInDoubt(order))
  if (isPaid) return grant(order)
  if (!isInDoubt(order)) return orderAgeSeconds(order) > LATE_CHARGE_SECONDS && giveUp(order)
  if (isPaid === false && isOver) {
    giveUp(order)
    if (isOwn) saveOrder({ ...order, state: 'uncharged' })
  } else if (serviceTimeSeconds() > sentAt + LONGEST_DOUBT_SECONDS) giveUp(order)
  return false
}

function grant(order: PendingPurchase): true {
  const { id, item, kind, price } = order
  recordEntitlement({
    orderId: id,
    content: item,
    transactionType: kind,
    transactionAmount: price,
    ppvStart: serviceTimeSeconds(),
  })
  removeOrder(order)
  return true
}

function giveUp(order: PendingPurchase): false {
  removeOrder(order)
  void endOrder(order.id)
  return false
}

let retry: ReturnType<typeof setTimeout> | undefined

// A late charge is looked for by itself: a viewer who has given up presses nothing that would find it.
function lookAgainLater(isRead: boolean): void {
  clearTimeout(retry)
  const [latest] = storedOrders()
  if (!latest) return
  // The age of one from before a restart is only known once the service has told the time.
  const seconds = isRead ? Math.max(FIRST_LOOK_SECONDS, orderAgeSeconds(latest) / 5) : FIRST_LOOK_SECONDS
  retry = setTimeout(() => void settlePendingPurchase(), seconds * 1000)
}

/** For when no offer is open: the viewer hears of a payment that has come through after all. */
export const settlePendingPurchase = (): Promise<void> =>
  runExclusive(async () => {
    const { paid } = storedOrders().length > 0 ? await settle() : { paid: [] }
    for (const { item } of paid)
      toastStore.getState().showToast('ppv_success', 'success', { subtitle: item.name, subtitleLiteral: true })
  })
