import { authStore } from '../../base/app/stores/authStore'
import { refreshAccountData } from '../account/refreshAccountData'
import { getOwner } from '../profiles/owner'

/** Credits may have decimals, whose sums and differences have rounding errors. */
export const withoutRoundingError = (credits: number) => Math.round(credits * 1e6) / 1e6

/** Refreshes the wallet's balance. A response is ignored if an order has changed the balance meanwhile. */
export async function refreshWallet(): Promise<void> {
  const { user, userId, walletBalance } = authStore.getState()
  const isLatest = () => {
    const now = authStore.getState()
    return now.user === user && now.walletBalance === walletBalance
  }
  if (userId === getOwner()) await refreshAccountData(isLatest)
}
