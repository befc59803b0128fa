import { authStore } from '../../app/stores/authStore'

/** Credits may be fractions, which don't subtract cleanly. */
export const withoutRoundingError = (credits: number) => Math.round(credits * 1e6) / 1e6

/** Only what dialogs show: the next sign-in or refresh of the account brings the service's own balance. */
export const decrementWallet = (amount: number) =>
  authStore.setState(({ walletBalance }) => ({ walletBalance: withoutRoundingError(walletBalance - amount) }))
