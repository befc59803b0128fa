// Stores this device's pending orders. They are read from the storage each time, because other tabs share them.
import { serviceSlug } from '../../base/app/operator/serviceSlug'
import { browserStorage } from '../../base/host/stored/storage'
import type { ContentItem } from '../../base/schemas/contentItem'
import { recordsOf } from '../../base/schemas/values'
import { getOwner } from '../profiles/owner'
import type { TransactionType } from './transaction'

export type PendingPurchase = {
  id: string
  account: string
  item: ContentItem
  kind: TransactionType
  price: number
  /** The account's credits right before the order was sent, as counted by `creditsBeforePurchases`. */
  credits: number
  /** Unix seconds. */
  sentAt: number
  /**
   * "sent": the outcome is unknown, and the title can't be ordered again. "paid": confirmed after the account had
   * signed out. "uncharged": the order counts as not charged, but a late charge is possible.
   */
  state: 'sent' | 'paid' | 'uncharged'
  /** The service has refused the order. It may still have been charged if the browser has sent it twice. */
  isRefused?: boolean
  /** A check found that the order wasn't charged. Orders of other devices count as checked. */
  isChecked?: boolean
}

/** Identifies the signed-in account. The same user name may belong to another customer in another service. */
export const currentAccountKey = (): string => `${serviceSlug()}/${getOwner()}`

const keyOf = (account: string) => `pendingPurchases_${account}`

/** The latest order comes first. */
export function storedOrders(account = currentAccountKey()): PendingPurchase[] {
  try {
    return recordsOf(JSON.parse(browserStorage.get(keyOf(account)) ?? '[]')) as PendingPurchase[]
  } catch {
    return []
  }
}

const othersThan = ({ id, account }: PendingPurchase) => storedOrders(account).filter(one => one.id !== id)

/** Returns false if the device can't store the order. */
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
