// One press buys once. The service charges as often as it is asked and can't be asked about an order, so an order
// without an answer is never repeated: the wallet tells whether it was paid. Until that is certain, nothing else is
// ordered, also not on the account's other devices.
import { refreshAccountData } from '../../account/service/refreshAccountData'
import { serviceNow } from '../../app/clocks/serviceClock'
import { AnswerError } from '../../app/requests/fetchWithTimeout'
import { FAULT_TEXTS } from '../../app/requests/serviceAnswer'
import { authStore } from '../../app/stores/authStore'
import { toastStore } from '../../app/stores/toastStore'
import { getTranslation } from '../../app/texts/texts'
import { buildCommonShorthand } from '../../diagnostics/service/reports/commonFields'
import { aloneAmongTabs } from '../../host/stored/tabLock'
import { endOrder } from '../../profiles/service/allProfiles'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import { noticePaymentElsewhere } from './boughtElsewhere'
import { isEntitled } from './entitlements'
import {
  allCredits,
  announceOrder,
  isOverdue,
  isSpentElsewhere,
  knownCredits,
  noteCredits,
  orderElsewhere,
} from './householdOrder'
import {
  currentAccount,
  forgetPendingPurchase,
  type PendingPurchase,
  readPendingPurchase,
  storePendingPurchase,
} from './pendingPurchase'
import { canAfford, getPricing } from './pricing'
import { accessEnd, kindWordOf, recordEntitlement } from './recordEntitlement'
import { submitTransaction, type TransactionType } from './transaction'
import { decrementWallet, withoutRoundingError } from './wallet'

/** Texts are in the viewer's language. After "open" nothing was charged, and the offer holds as before. */
export type PurchaseOutcome =
  { kind: 'paid' | 'refused' | 'open' | 'unconfirmed'; text: string } | { kind: 'insufficient'; price: number }

/** Between two tries to read a wallet that is out of reach. */
const RETRY_MS = 10_000
/** Where the account's document takes longer, another device may have been quicker, and all is read once more. */
const QUICK_MS = 1000
/** For so long a charge that comes late is still taken for the order's. */
const LATE_CHARGE_SECONDS = 15 * 60
/** Between two looks for such a charge, at most. */
const LATE_RETRY_MS = 60_000

const outcome = (kind: 'paid' | 'refused' | 'open' | 'unconfirmed', textKey?: string): PurchaseOutcome => ({
  kind,
  text: getTranslation(textKey || undefined),
})

let line: Promise<unknown> = Promise.resolve()
let ordering = 0

/** Orders and enquiries never overlap, whichever dialog or tab asks. */
function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = line.then(() => aloneAmongTabs('purchase', work))
  line = result.catch(() => {})
  return result
}

const ownOpenOrder = (account: string) => {
  const pending = readPendingPurchase(account)
  return pending?.state === 'uncharged' ? undefined : pending
}

const blockingOrder = (account: string) => ownOpenOrder(account) ?? orderElsewhere()

/** Something was ordered, here or before a restart, whose end isn't known yet. */
export const hasOpenOrder = (): boolean => ordering > 0 || ownOpenOrder(currentAccount()) !== undefined

export const purchase = (item: ContentItem, kind: TransactionType): Promise<PurchaseOutcome> => {
  const account = currentAccount()
  const shown = priceOf(item, kind)
  ordering += 1
  return inTurn(() => order(account, item, kind, shown)).finally(() => (ordering -= 1))
}

function priceOf(item: ContentItem, kind: TransactionType): number {
  const { rent, purchase } = getPricing(item, authStore.getState().user?.customer?.billing_currency)
  return kind === 'rental' ? rent : purchase
}

/** Finds out what became of the open order, and tells what that means for the offer of this item. It orders nothing. */
export const enquire = (item: ContentItem): Promise<PurchaseOutcome> => inTurn(() => standing(currentAccount(), item))

/** `shown` is the price that the viewer has agreed to. */
async function order(
  account: string,
  item: ContentItem,
  kind: TransactionType,
  shown: number,
): Promise<PurchaseOutcome> {
  if (currentAccount() !== account) return outcome('open')
  if (ownOpenOrder(account) || isEntitled(item)) return standing(account, item)
  const now = serviceNow()
  if (accessEnd(kind, item.payperview?.rule, now) <= now) return outcome('open', 'ppv_unavailable')

  const id = Math.random().toString(36).slice(2)
  const draft = (): PendingPurchase => ({
    ...{ id, account, item, kind, sentAt: now, state: 'sent' },
    price: priceOf(item, kind),
    credits: knownCredits(),
  })
  let pending = draft()
  let failure: string | undefined
  for (let look = 1, isSure = false; look <= 2 && !isSure && failure === undefined; look++) {
    const began = performance.now()
    let tookMs = 0
    const announced = announceOrder(pending).finally(() => (tookMs = performance.now() - began))
    const [accountFailure, isAnnounced] = await Promise.all([readAccount(), announced])
    // Another device may have paid for it: without the account's purchases nobody knows. The account itself has just
    // answered, so the viewer's connection isn't to blame.
    failure = accountFailure ?? (isAnnounced ? undefined : getTranslation(FAULT_TEXTS.outOfOrder))
    if (failure === undefined) noteCredits()
    const { credits } = pending
    pending = draft()
    isSure = pending.credits === credits && tookMs < QUICK_MS
  }
  const hindrance = await hindranceTo(pending, shown, failure)
  if (!hindrance) return send(pending)
  void endOrder(id)
  return hindrance
}

async function hindranceTo(
  { account, item, kind, price }: PendingPurchase,
  shown: number,
  failure?: string,
): Promise<PurchaseOutcome | undefined> {
  if (!buildCommonShorthand() || currentAccount() !== account) return outcome('open')
  const earlier = readPendingPurchase(account)
  if (!failure && earlier?.state === 'uncharged') judge(earlier)
  if (blockingOrder(account) || isSpentElsewhere() || isEntitled(item)) {
    const result = await standing(account, item)
    // What another device was paying for is over by now.
    return result.kind === 'open' && failure === undefined ? order(account, item, kind, shown) : result
  }
  if (price <= 0) return outcome('open', 'ppv_unavailable')
  // The account has moved to another currency: the offer shows its price now.
  if (price !== shown) return outcome('open', 'ppv_not_charged')
  if (!canAfford(price, heldBalance() ?? 0)) return { kind: 'insufficient', price }
  return failure === undefined ? undefined : { kind: 'open', text: failure }
}

async function send(pending: PendingPurchase): Promise<PurchaseOutcome> {
  const { account, item, kind, price } = pending
  const { user, userId } = authStore.getState()
  const late = readPendingPurchase(account)
  if (!storePendingPurchase(pending)) {
    void endOrder(pending.id)
    return outcome('open', 'ppv_not_charged')
  }
  isOverdue(pending.id)
  let fault = ''
  const reply = await submitTransaction({
    userId,
    currencyIso3: user?.customer?.billing_currency ?? '',
    contentId: item._id,
    contentType: kindWordOf(item),
    reporting: { ...buildCommonShorthand(), content: [] },
    transactionType: kind,
  }).catch(error => {
    if (error instanceof AnswerError) fault = ` (${error.message})`
    return undefined
  })

  if (!reply) {
    const result = await standing(account, item)
    const isFailure = result.kind === 'open' || result.kind === 'unconfirmed'
    return isFailure && result.text ? { ...result, text: result.text + fault } : result
  }
  if (!reply.success) giveUp(pending)
  else if (grant(pending)) decrementWallet(price)
  // An earlier order may still be charged: the one that has taken its place on the device is done.
  const doubtful = late ?? (reply.mayBePaid && { ...pending, state: 'uncharged' })
  if (doubtful && !readPendingPurchase(account)) {
    storePendingPurchase(doubtful)
    lookAgainLater(account)
  }
  return { kind: reply.success ? 'paid' : 'refused', text: reply.reason ?? '' }
}

async function standing(account: string, item: ContentItem): Promise<PurchaseOutcome> {
  const pending = blockingOrder(account)
  if (pending) await settle(pending)
  else if (isSpentElsewhere()) await readAll()
  if (isEntitled(item)) return outcome('paid', 'ppv_success')
  if (blockingOrder(account) || isSpentElsewhere()) return outcome('unconfirmed', 'ppv_pending')
  // The look that goes on by itself may have found it out just before.
  const ended = pending ?? readPendingPurchase(account)
  return outcome('open', ended?.item._id === item._id ? 'ppv_not_charged' : undefined)
}

/** Gives the text of a failure. The name that is sent follows the sign-in form, and may be another account's by now. */
async function readAccount(): Promise<string | undefined> {
  return authStore.getState().userId === getOwner() ? refreshAccountData() : getTranslation('error_credentials')
}

/** Wallet and purchases, in this order: so the purchases explain what other devices have spent. */
async function readAll(): Promise<boolean> {
  const failure = await readAccount()
  const isRead = (await noticePaymentElsewhere(getOwner())) && failure === undefined
  if (isRead) noteCredits()
  return isRead
}

function heldBalance(): number | undefined {
  const balance = Number(authStore.getState().user?.wallet?.balance ?? Number.NaN)
  return Number.isNaN(balance) ? undefined : balance
}

/** True when it turned out to be paid. */
async function settle(pending: PendingPurchase): Promise<boolean> {
  const { id, account, item } = pending
  if (pending.state === 'paid') return grant(pending)
  const isRead = await readAll()
  if (currentAccount() !== account) return false
  // Another tab or device may have had its answer meanwhile.
  if (readPendingPurchase(account)?.id !== id && orderElsewhere()?.id !== id) return false
  if (isEntitled(item)) {
    // Bought on another device since: the credits that are gone were spent there.
    giveUp(pending)
    return false
  }
  if (isRead && judge(pending)) return true
  lookAgainLater(account)
  return false
}

function judge(pending: PendingPurchase): boolean {
  const balance = heldBalance()
  const elsewhere = orderElsewhere()
  // What is gone may have been spent there, and that device finds it out by itself if it can.
  if (balance === undefined || (elsewhere && !isOverdue(elsewhere.id))) return false
  const { credits = allCredits(pending.balance ?? 0), price } = pending
  const beyondPrice = withoutRoundingError(credits - allCredits(balance) - price)
  const isUncharged = pending.state === 'uncharged'
  // More than the price is gone where another device has just bought too: its record will tell.
  if (beyondPrice === 0 || (beyondPrice > 0 && !isUncharged && isOverdue(pending.id))) return grant(pending)
  if (isUncharged) {
    if (serviceNow() > pending.sentAt + LATE_CHARGE_SECONDS) forgetPendingPurchase(pending.account)
  } else if (isOverdue(pending.id)) {
    giveUp(pending)
    if (pending.id !== elsewhere?.id) storePendingPurchase({ ...pending, state: 'uncharged' })
  }
  return false
}

/** What an account has paid for is never written to another one: it waits for that account's next sign-in. */
function grant(pending: PendingPurchase): boolean {
  const { id, account, item, kind, price } = pending
  if (currentAccount() !== account) {
    storePendingPurchase({ ...pending, state: 'paid' })
    return false
  }
  recordEntitlement({
    orderId: id,
    content: item,
    transactionType: kind,
    transactionAmount: price,
    ppvStart: serviceNow(),
  })
  forget(pending)
  return true
}

function giveUp(pending: PendingPurchase): void {
  forget(pending)
  void endOrder(pending.id)
}

function forget({ id, account }: PendingPurchase): void {
  if (readPendingPurchase(account)?.id === id) forgetPendingPurchase(account)
}

let retry: ReturnType<typeof setTimeout> | undefined

// A late charge is looked for by itself: a viewer who has given up presses nothing that would find it.
function lookAgainLater(account: string): void {
  clearTimeout(retry)
  const pending = readPendingPurchase(account)
  if (!pending) return
  const age = serviceNow() - pending.sentAt
  if (pending.state === 'uncharged' && age > LATE_CHARGE_SECONDS) return
  const wait = pending.state === 'uncharged' ? Math.min(LATE_RETRY_MS, Math.max(RETRY_MS, age * 1000)) : RETRY_MS
  retry = setTimeout(() => void settlePendingPurchase(), wait)
}

/** For when no offer is open: the viewer hears of a payment that has come through after all. */
export const settlePendingPurchase = (): Promise<void> =>
  inTurn(async () => {
    const pending = readPendingPurchase(currentAccount())
    if (!pending || !(await settle(pending))) return
    toastStore.getState().showToast('ppv_success', 'success', { subtitle: pending.item.name, subtitleLiteral: true })
  })
