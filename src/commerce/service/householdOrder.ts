// What another device of the account is just paying for, and how long an order may take.
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { fromCatalogue } from '../../content/catalogue/catalogueItems'
import { beginOrder } from '../../profiles/service/allProfiles'
import type { OpenOrder } from '../../profiles/service/sync/changes'
import { isPlainObject, recordsOf } from '../../schemas/values'
import { currentAccount, type PendingPurchase } from './pendingPurchase'
import { withoutRoundingError } from './wallet'

/** No service works on an order for longer. The application waits 30 seconds for an answer, and gateways about a minute. */
const LONGEST_ORDER_MS = 90_000

/** After that, whoever signs in clears away what a lost device has left. Clocks may be wrong by days. */
const KEPT_SECONDS = 3 * 24 * 3600

/** Tells the other devices of it. False when that fails. */
export const announceOrder = ({ id, item, kind, price, credits, sentAt }: PendingPurchase): Promise<boolean> =>
  beginOrder({
    id,
    device: deviceStore.getState().uniqueId,
    end: sentAt + KEPT_SECONDS,
    order: { item: fromCatalogue(item), kind, price, credits },
  })

/** As the account's document said when it was last read. */
export function orderElsewhere(): PendingPurchase | undefined {
  const openOrder = profileStore.getState().allProfiles?.openOrder
  if (!isPlainObject(openOrder) || openOrder.device === deviceStore.getState().uniqueId) return undefined
  const { id, order } = openOrder as OpenOrder
  if (!isPlainObject(order) || !isPlainObject(order.item)) return undefined
  return { ...(order as PendingPurchase), id, account: currentAccount(), state: 'sent' }
}

const overdue = new Map<string, boolean>()

/** Counted from the first question on this page, by a timer: the clocks of televisions are wrong, and set anew. */
export function isOverdue(id: string): boolean {
  if (!overdue.has(id)) {
    overdue.set(id, false)
    setTimeout(() => overdue.set(id, true), LONGEST_ORDER_MS)
  }
  return overdue.get(id) === true
}

/** Those in the wallet, and those that the recorded purchases have cost. Only an order without a record lessens them. */
export function allCredits(balance: number): number {
  const purchases = profileStore.getState().allProfiles?.payperview
  const records = isPlainObject(purchases) ? Object.values(purchases).flatMap(recordsOf) : []
  return withoutRoundingError(
    records.reduce((sum, { transaction_amount }) => sum + (Number(transaction_amount) || 0), balance),
  )
}

let lastReading: { account: string; credits: number } | undefined
let timer: ReturnType<typeof setTimeout> | undefined

/** To be called when wallet and purchases were both read. */
export function noteCredits(): void {
  if (isSpentElsewhere()) return
  lastReading = { account: currentAccount(), credits: allCredits(authStore.getState().walletBalance) }
  clearTimeout(timer)
  timer = setTimeout(() => (lastReading = undefined), LONGEST_ORDER_MS)
}

/** Of the last such reading, if it wasn't long ago. */
export const knownCredits = (): number | undefined =>
  lastReading?.account === currentAccount() ? lastReading.credits : undefined

/** Credits are gone that no record explains: another device has just paid, and its record is still on its way. */
export const isSpentElsewhere = (): boolean =>
  allCredits(authStore.getState().walletBalance) < (knownCredits() ?? Number.NEGATIVE_INFINITY)
