// One press buys once. The service charges as often as it is asked and can't be asked about an order, so an order
// without an answer is never repeated: the wallet tells whether it was paid.
import { refreshAccountData } from '../../account/service/refreshAccountData'
import { AnswerError } from '../../app/fetchWithTimeout'
import { nowInSeconds } from '../../app/minuteClock'
import { authStore } from '../../app/stores/authStore'
import { toastStore } from '../../app/stores/toastStore'
import { getTranslation } from '../../app/texts/texts'
import { buildCommonShorthand } from '../../diagnostics/service/reports/commonFields'
import { aloneAmongTabs } from '../../host/stored/tabLock'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import { noticePaymentElsewhere } from './boughtElsewhere'
import { isEntitled } from './entitlements'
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
/** For so long a charge that comes late is still taken for the order's. */
const LATE_CHARGE_SECONDS = 15 * 60
/** Between two looks for such a charge, at most. */
const LATE_RETRY_MS = 60_000

const outcome = (kind: 'paid' | 'refused' | 'open' | 'unconfirmed', textKey?: string): PurchaseOutcome => ({
  kind,
  text: getTranslation(textKey || undefined),
})

let line: Promise<unknown> = Promise.resolve()
let waiting = 0

/** Orders and enquiries never overlap, whichever dialog or tab asks. */
function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  waiting += 1
  const result = line.then(() => aloneAmongTabs('purchase', work)).finally(() => (waiting -= 1))
  line = result.catch(() => {})
  return result
}

const blockingOrder = (account: string) => {
  const pending = readPendingPurchase(account)
  return pending?.state === 'uncharged' ? undefined : pending
}

/** Something was ordered, here or before a restart, whose end isn't known yet. */
export const hasOpenOrder = (): boolean => waiting > 0 || blockingOrder(currentAccount()) !== undefined

export const purchase = (item: ContentItem, kind: TransactionType): Promise<PurchaseOutcome> => {
  const account = currentAccount()
  return inTurn(() => order(account, item, kind))
}

/** Finds out what became of the open order, and tells what that means for the offer of this item. It orders nothing. */
export const enquire = (item: ContentItem): Promise<PurchaseOutcome> => inTurn(() => standing(currentAccount(), item))

async function order(account: string, item: ContentItem, kind: TransactionType): Promise<PurchaseOutcome> {
  if (currentAccount() !== account) return outcome('open')
  if (blockingOrder(account) || isEntitled(item)) return standing(account, item)
  const now = nowInSeconds()
  if (accessEnd(kind, item.payperview?.rule, now) <= now) return outcome('open', 'ppv_unavailable')

  const [accountFailure, isRead] = await Promise.all([readAccount(), noticePaymentElsewhere(getOwner(), item)])
  // Another device may have paid for it: without the account's purchases nobody knows.
  const failure = accountFailure ?? (isRead ? undefined : getTranslation('error_network'))
  const reporting = buildCommonShorthand()
  if (!reporting || currentAccount() !== account) return outcome('open')
  const { user, userId } = authStore.getState()
  const balance = heldBalance() ?? 0
  const earlier = readPendingPurchase(account)
  if (!failure && earlier?.state === 'uncharged') judge(earlier, balance)
  if (blockingOrder(account) || isEntitled(item)) return standing(account, item)

  const currencyIso3 = user?.customer?.billing_currency ?? ''
  const price = getPricing(item, currencyIso3)[kind === 'rental' ? 'rent' : 'purchase']
  if (price <= 0) return outcome('open', 'ppv_unavailable')
  if (!canAfford(price, balance)) return { kind: 'insufficient', price }
  if (failure) return { kind: 'open', text: failure }

  const late = readPendingPurchase(account)
  const pending: PendingPurchase = { account, item, kind, price, balance, sentAt: nowInSeconds(), state: 'sent' }
  if (!storePendingPurchase(pending)) return outcome('open', 'ppv_not_charged')
  let fault = ''
  const reply = await submitTransaction({
    userId,
    currencyIso3,
    contentId: item._id,
    contentType: kindWordOf(item),
    reporting: { ...reporting, content: [] },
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
  if (reply.success) {
    if (grant(pending)) {
      decrementWallet(price)
      rememberAgain(late, price)
    }
    return outcome('paid', reply.reason)
  }
  forgetPendingPurchase(account)
  rememberAgain(late, 0)
  return outcome('refused', reply.reason)
}

/** An earlier order that may still be charged: the one that has taken its place on the device is done. */
function rememberAgain(late: PendingPurchase | undefined, spent: number): void {
  if (late) storePendingPurchase({ ...late, balance: late.balance - spent })
}

async function standing(account: string, item: ContentItem): Promise<PurchaseOutcome> {
  const pending = blockingOrder(account)
  if (pending) await settle(pending)
  if (isEntitled(item)) return outcome('paid', 'ppv_success')
  if (blockingOrder(account)) return outcome('unconfirmed', 'ppv_pending')
  return outcome('open', pending?.item._id === item._id ? 'ppv_not_charged' : undefined)
}

/** Gives the text of a failure. The name that is sent follows the sign-in form, and may be another account's by now. */
async function readAccount(): Promise<string | undefined> {
  return authStore.getState().userId === getOwner() ? refreshAccountData() : getTranslation('error_credentials')
}

function heldBalance(): number | undefined {
  const balance = Number(authStore.getState().user?.wallet?.balance ?? Number.NaN)
  return Number.isNaN(balance) ? undefined : balance
}

/** True when it turned out to be paid. */
async function settle(pending: PendingPurchase): Promise<boolean> {
  if (pending.state === 'paid') return grant(pending)
  const [failure] = await Promise.all([readAccount(), noticePaymentElsewhere(getOwner(), pending.item)])
  if (currentAccount() !== pending.account) return false
  // Where the browser has no locks, another tab may have had its answer meanwhile.
  if (readPendingPurchase(pending.account)?.sentAt !== pending.sentAt) return false
  if (isEntitled(pending.item)) {
    // Bought on another device since: the credits that are gone were spent there.
    forgetPendingPurchase(pending.account)
    return false
  }
  const balance = failure ? undefined : heldBalance()
  if (balance !== undefined && judge(pending, balance)) return true
  lookAgainLater(pending.account)
  return false
}

function judge(pending: PendingPurchase, balance: number): boolean {
  const beyondPrice = withoutRoundingError(pending.balance - balance - pending.price)
  if (pending.state === 'sent') {
    // More than the price is gone where another device has bought too.
    if (beyondPrice >= 0) return grant(pending)
    storePendingPurchase({ ...pending, state: 'uncharged' })
  } else if (nowInSeconds() > pending.sentAt + LATE_CHARGE_SECONDS) forgetPendingPurchase(pending.account)
  else if (beyondPrice === 0) return grant(pending)
  return false
}

/** What an account has paid for is never written to another one: it waits for that account's next sign-in. */
function grant(pending: PendingPurchase): boolean {
  const { account, item, kind, price } = pending
  if (currentAccount() !== account) {
    storePendingPurchase({ ...pending, state: 'paid' })
    return false
  }
  recordEntitlement({ content: item, transactionType: kind, transactionAmount: price, ppvStart: nowInSeconds() })
  forgetPendingPurchase(account)
  return true
}

let retry: ReturnType<typeof setTimeout> | undefined

// A late charge is looked for by itself: a viewer who has given up presses nothing that would find it.
function lookAgainLater(account: string): void {
  clearTimeout(retry)
  const pending = readPendingPurchase(account)
  if (!pending) return
  const age = nowInSeconds() - pending.sentAt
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
