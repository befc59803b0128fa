// The order that was sent and isn't accounted for yet: one an account. It lies on the device before the request leaves,
// and is read anew each time, as another tab may share it.
import { serviceLabel } from '../../app/operator/serviceLabel'
import { browserStorage } from '../../host/stored/storage'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import { isPlainObject } from '../../schemas/values'
import type { TransactionType } from './transaction'

export type PendingPurchase = {
  id: string
  account: string
  item: ContentItem
  kind: TransactionType
  price: number
  /** Those of the account just before the order, as `allCredits` counts them. */
  credits?: number
  /** What earlier versions noted in its place: those in the wallet. */
  balance?: number
  /** Unix seconds. */
  sentAt: number
  /**
   * "sent": nobody knows, and nothing else may be bought. "paid": confirmed after the account had signed out.
   * "uncharged": it had cost nothing when the account was read, but a slow service may still get to it.
   */
  state: 'sent' | 'paid' | 'uncharged'
}

/** Who pays now. In another service, the same user name may be somebody else's. */
export const currentAccount = (): string => `${serviceLabel()}/${getOwner()}`

const keyOf = (account: string) => `pendingPurchase_${account}`

export function readPendingPurchase(account: string): PendingPurchase | undefined {
  try {
    const stored: unknown = JSON.parse(browserStorage.get(keyOf(account)) ?? 'null')
    return isPlainObject(stored) && isPlainObject(stored.item) ? (stored as PendingPurchase) : undefined
  } catch {
    return undefined
  }
}

/** False where the device refuses. */
export function storePendingPurchase(pending: PendingPurchase): boolean {
  try {
    browserStorage.set(keyOf(pending.account), JSON.stringify(pending))
    return true
  } catch {
    return false
  }
}

export function forgetPendingPurchase(account: string): void {
  try {
    browserStorage.remove(keyOf(account))
  } catch {}
}
