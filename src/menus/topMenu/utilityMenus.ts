// The entries that a top bar draws as controls of their own, at its right end.
import { WALLET_MENU_HIDDEN } from '../../app/constants'
import { isPhone } from '../../app/device/platform'
import { useAppStore } from '../../app/stores/appStore'
import { useAuthStore } from '../../app/stores/authStore'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { isReviewAccount } from '../service/availability'

type Situation = { isPhone: boolean; isConnected: boolean; isReview: boolean; walletEnabled: boolean }

/**
 * The order of the result is the order of the controls. A phone or a device without a network gets
 * none; a connected review account with a wallet gets Account and Wallet.
 */
export function getTopBarUtilityMenus({ isPhone, isConnected, isReview, walletEnabled }: Situation): string[] {
  if (isPhone || !isConnected) return []
  return [...(isReview ? [] : ['Search']), 'Account', ...(walletEnabled ? ['Wallet'] : [])]
}

export function useUtilityMenus(): string[] {
  const isConnected = useDeviceStore(state => state.isConnectedToNetwork)
  const isReview = useAuthStore(state => isReviewAccount(state.userId))
  // A product or setting that hasn't loaded counts as no wallet, and the constant overrules the
  // operator's setting.
  const walletEnabled = useAppStore(state => state.product?.settings?.wallet_enabled === true) && !WALLET_MENU_HIDDEN
  return getTopBarUtilityMenus({ isPhone: isPhone(), isConnected, isReview, walletEnabled })
}
