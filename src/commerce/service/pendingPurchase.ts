// The orders of this device that aren't accounted for yet. Each lies here before its request leaves, and all are read anew
// each time, as another tab may share them.
import { serviceLabel } from '../../app/operator/serviceLabel'
import { browserStorage } from '../../host/stored/storage'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import { recordsOf } from '../../schemas/values'
import type { TransactionType } from './transaction'

export type PendingPurchase = {
  id: string
  account: string
  item: ContentItem
  kind: TransactionType
  price: number
  /** Those of the account before all orders that were open then, as `creditsBeforePurchases` counts them. */
  credits: number
  /** Unix seconds. */
  sentAt: number
  /**
   * "sent": nobody knows, and the title can't be bought again. "paid": confirmed after the account had signed out.
   * "uncharged": it had cost nothing when the account was read, but a slow service may still get to it.
   */
  state: 'sent' | 'paid' | 'uncharged'
}

/** Who pays now. In another service, the same user name may be somebody else's. */
export const currentAccountKey = (): string => `${serviceLabel()}/${getOwner()}`

const keyOf = (account: string) => `pendingPurchases_${account}`

/** The latest first. */
export function storedOrders(account = currentAccountKey()): PendingPurchase[] {
  try {
    return recordsOf(JSON.parse(browserStorage.get(keyOf(account)) ?? '[]')) as PendingPurchase[]
  } catch {
    return []
  }
}

const othersThan = ({ id, account }: PendingPurchase) => storedOrders(account).filter(one => one.id !== id)

/** False where the device refuses. */
export const saveOrder = (order: PendingPurchase): boolean =>
  store(
    order.account,
    [order, ...othersThan(order)].sort((one, other) => other.sentAt - one.sentAt),
  )

export const removeOrder = (order: PendingPurchase): boolean => store(order.account, othersThan(order))

function store(account: string, orders: PendingPurchase[]): boolean {
  try {
    if (orders.length > 0) browserStorage.set(keyOf(account), JSON.stringify(orders))
    else browserStorage.remove(keyOf(account))
    return true
  } catch {
    return false
  }
}
