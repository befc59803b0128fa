// What the account's devices are paying for, and what its credits say of that: the service can't be asked about an order.
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { toCatalogueItem } from '../../content/catalogue/catalogueItems'
import { beginOrder } from '../../profiles/service/allProfiles'
import { openOrdersOf } from '../../profiles/service/sync/openOrders'
import { isPlainObject, recordsOf } from '../../schemas/values'
import { currentAccountKey, type PendingPurchase, storedOrders } from './pendingPurchase'
import { withoutRoundingError } from './wallet'

/** After that, whoever signs in clears away what a lost device has left. */
const KEPT_SECONDS = 3 * 24 * 3600

/** Tells the other devices of it. False when that fails. */
export const announceOrder = ({ id, item, kind, price, credits, sentAt }: PendingPurchase): Promise<boolean> =>
  beginOrder({
    id,
    device: deviceStore.getState().uniqueId,
    end: sentAt + KEPT_SECONDS,
    order: { item: toCatalogueItem(item), kind, price, credits },
  })

/** Those of this device, the latest first, and what else the account's document named when it was last read. */
export function openOrders(): PendingPurchase[] {
  const own = storedOrders()
  const document = profileStore.getState().allProfiles
  const others = (document ? openOrdersOf(document) : []).flatMap(({ id, end, order }): PendingPurchase[] => {
    const { item, kind, price, credits } = order as PendingPurchase
    if (!isPlainObject(item) || own.some(one => one.id === id)) return []
    return [{ id, account: currentAccountKey(), item, kind, price, credits, sentAt: end - KEPT_SECONDS, state: 'sent' }]
  })
  return [...own, ...others]
}

const births = new Map<string, number>()

/** In seconds. Once the page has seen an order, only its own clock counts: a device's may be set anew at any moment. */
export function orderAgeSeconds({ id, sentAt }: PendingPurchase): number {
  const now = performance.now() / 1000
  const birth = births.get(id) ?? now - Math.max(0, serviceTimeSeconds() - sentAt)
  births.set(id, birth)
  return now - birth
}

/**
 * Those in the wallet, and those that the recorded purchases have cost. Only an order without a record lessens them. Not a
 * number while the wallet isn't known.
 */
export function creditsBeforePurchases(balance = authStore.getState().user?.wallet?.balance): number {
  const purchases = profileStore.getState().allProfiles?.payperview
  const records = isPlainObject(purchases) ? Object.values(purchases).flatMap(recordsOf) : []
  return withoutRoundingError(
    records.reduce((sum, { transaction_amount }) => sum + (Number(transaction_amount) || 0), Number(balance ?? NaN)),
  )
}

/** All that some of these orders may have cost together. */
function sumsOf(orders: PendingPurchase[]): Set<number> {
  const sums = new Set([0])
  for (const { price } of orders) for (const sum of [...sums]) sums.add(withoutRoundingError(sum + price))
  return sums
}

/** Where an earlier order may have been charged already, both count from the same credits. */
export function creditsForNewOrder(): number {
  const now = creditsBeforePurchases()
  const sums = sumsOf(openOrders())
  const before = openOrders().find(({ credits }) => sums.has(withoutRoundingError(credits - now)))
  return before?.credits ?? now
}

/**
 * Whether the order was charged, if the credits allow only one explanation: the same ones may be gone for another title.
 * `isOver`: the service no longer works on it. What is gone by then, and for no other order, was its price.
 */
export function isCharged(order: PendingPurchase, isOver: boolean): boolean | undefined {
  const gone = withoutRoundingError(order.credits - creditsBeforePurchases())
  const others = sumsOf(openOrders().filter(({ item }) => item._id !== order.item._id))
  const mayBe = others.has(withoutRoundingError(gone - order.price))
  const mayNotBe = others.has(gone)
  if (mayBe !== mayNotBe) return mayBe
  return !mayBe && isOver && gone > 0 && others.size === 1 ? true : undefined
}
