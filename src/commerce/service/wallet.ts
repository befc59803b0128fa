import { refreshAccountData } from '../../account/service/refreshAccountData'
import { authStore } from '../../app/stores/authStore'
import { getOwner } from '../../profiles/service/owner'
import { currentAccount, readPendingPurchase } from './pendingPurchase'

/** Credits may be fractions, which don't subtract cleanly. */
export const withoutRoundingError = (credits: number) => Math.round(credits * 1e6) / 1e6

/** Only what dialogs show: the next sign-in or refresh of the account brings the service's own balance. */
export const decrementWallet = (amount: number) =>
  authStore.setState(({ walletBalance }) => ({ walletBalance: withoutRoundingError(walletBalance - amount) }))

/**
 * Credits may have been added, or spent on another device. Nobody waits for it, and what an order has found out since is
 * newer than this answer. True when it was read.
 */
export async function renewWallet(): Promise<boolean> {
  const { user, userId, walletBalance } = authStore.getState()
  const isLatest = () => {
    const now = authStore.getState()
    return now.user === user && now.walletBalance === walletBalance && !readPendingPurchase(currentAccount())
  }
  return userId === getOwner() && isLatest() && (await refreshAccountData(isLatest)) === undefined
}
