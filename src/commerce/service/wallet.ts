import { refreshAccountData } from '../../account/service/refreshAccountData'
import { authStore } from '../../app/stores/authStore'
import { getOwner } from '../../profiles/service/owner'

/** Credits may be fractions, which don't subtract cleanly. */
export const withoutRoundingError = (credits: number) => Math.round(credits * 1e6) / 1e6

/** Credits may have been added, or spent on another device. What an order has found out since is newer than the answer. */
export async function refreshWallet(): Promise<void> {
  const { user, userId, walletBalance } = authStore.getState()
  const isLatest = () => {
    const now = authStore.getState()
    return now.user === user && now.walletBalance === walletBalance
  }
  if (userId === getOwner()) await refreshAccountData(isLatest)
}
