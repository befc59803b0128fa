// The open orders of the account's devices, and whether they were charged. The service can't report the state of an
// order, so this is concluded from the wallet's credits.
import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { isPlainObject, recordsOf } from '../../base/schemas/values'
import { toCatalogueItem } from '../content/catalogue/catalogueItems'
import { beginOrder } from '../profiles/allProfiles'
import { getOwner } from '../profiles/owner'
import { openOrdersOf } from '../profiles/sync/openOrders'
import { pendingChanges } from '../profiles/sync/pendingChanges'
import { currentAccountKey, type PendingPurchase, storedOrders } from './pendingPurchase'
import { withoutRoundingError } from './wallet'

/** After this time, an order may be deleted from the account's document. */
const ORDER_LIFETIME_SECONDS = 3 * 24 * 3600

/** Returns false if the account's document can't be synchronised. */
export const announceOrder = ({ id, item, kind, price, credits, sentAt }: PendingPurchase): Promise<boolean> =>
  beginOrder({
    id,
    device: deviceStore.getState().uniqueId,
    end: sentAt + ORDER_LIFETIME_SECONDS,
    order: { item: toCatalogueItem(item), kind, price, credits },
  })

/** Whether the account's document, as it was last read, has lost the announcement of the order. */
export const isAnnouncementLost = ({ id }: PendingPurchase): boolean =>
  pendingChanges({ owner: getOwner() }).some(change => change.kind === 'orderBegun' && change.order.id === id)

/** The stored orders of this device, latest first, and the others from the account's document. */
export function openOrders(): PendingPurchase[] {
  const ownOrders = storedOrders()
  const document = profileStore.getState().allProfiles
  const others = (document ? openOrdersOf(document) : []).flatMap(({ id, end, order }): PendingPurchase[] => {
    const { item, kind, price, credits } = order as PendingPurchase
    if (!isPlainObject(item) || ownOrders.some(one => one.id === id)) return []
    return [
      {
        id,
        account: currentAccountKey(),
        item,
        kind,
        price,
        credits,
        sentAt: end - ORDER_LIFETIME_SECONDS,
        state: 'sent',
        isChecked: true,
      },
    ]
  })
  return [...ownOrders, ...others]
}

const startTimes = new Map<string, number>()

/**
 * After the first call for an order, its age doesn't depend on the device's clock: if that were set ahead, the viewer
 * could pay twice.
 */
export function orderAgeSeconds({ id, sentAt }: PendingPurchase): number {
  const now = awakeTimeMs() / 1000
  const key = `${id}/${sentAt}`
  const startTime = startTimes.get(key) ?? now - Math.max(0, serviceTimeSeconds() - sentAt)
  startTimes.set(key, startTime)
  return now - startTime
}

/**
 * The wallet's credits plus the prices of the recorded purchases: charges without a record reduce this sum. NaN while
 * the wallet isn't known.
 */
export function creditsBeforePurchases(balance = authStore.getState().user?.wallet?.balance): number {
  const purchases = profileStore.getState().allProfiles?.payperview
  const records = isPlainObject(purchases) ? Object.values(purchases).flatMap(recordsOf) : []
  return withoutRoundingError(
    records.reduce((sum, { transaction_amount }) => sum + (Number(transaction_amount) || 0), Number(balance ?? NaN)),
  )
}

/** The totals that any combination of these orders may have cost. */
function sumsOf(orders: PendingPurchase[]): Set<number> {
  const sums = new Set([0])
  for (const { price } of orders) for (const sum of [...sums]) sums.add(withoutRoundingError(sum + price))
  return sums
}

/** Refused, and not charged either when that was checked. */
export const isDeclined = ({ isRefused, isChecked }: PendingPurchase) => isRefused && isChecked

/** "perhaps" means that other orders may explain the missing credits, too, and undefined that no order does. */
export function isCharged(order: PendingPurchase, isOver: boolean): boolean | 'perhaps' | undefined {
  const missingCredits = withoutRoundingError(order.credits - creditsBeforePurchases())
  const orders = openOrders()
  // The credits are read right before an order is sent. If exactly its price is missing when they are next read, it was
  // spent on this order, not on an older one.
  const isFirstCheck = !order.isChecked && !orders.some(({ sentAt }) => sentAt > order.sentAt)
  if (isFirstCheck && missingCredits === order.price) return true
  // Credits that go missing later were more likely spent on an order without a response than on a refused one.
  const rivals = orders.filter(one => one.item._id !== order.item._id && (isDeclined(order) || !isDeclined(one)))
  const others = sumsOf(rivals)
  const mayBeCharged = others.has(withoutRoundingError(missingCredits - order.price))
  const mayBeUncharged = others.has(missingCredits)
  if (mayBeCharged !== mayBeUncharged) return mayBeCharged
  if (mayBeCharged) return 'perhaps'
  if (order.isRefused) return false
  return isOver && missingCredits > 0 && others.size === 1 ? true : undefined
}
