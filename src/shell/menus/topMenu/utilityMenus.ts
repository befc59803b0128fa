// The menus for which `TopMenu` has separate controls at its right end.
import { WALLET_MENU_HIDDEN } from '../../../base/app/constants'
import { isPhone } from '../../../base/app/device/platform'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { hasSearch } from '../../../services/menus/availability'

type Conditions = { isPhone: boolean; isConnected: boolean; hasSearch: boolean; walletEnabled: boolean }

export function getTopBarUtilityMenus({ isPhone, isConnected, hasSearch, walletEnabled }: Conditions): string[] {
  if (isPhone || !isConnected) return []
  return [...(hasSearch ? ['Search'] : []), 'Account', ...(walletEnabled ? ['Wallet'] : [])]
}

export function useUtilityMenus(): string[] {
  const isConnected = useDeviceStore(state => state.isConnectedToNetwork)
  const userId = useAuthStore(state => state.userId)
  const offersSearch = useAppStore(() => hasSearch(userId))
  const walletEnabled = useAppStore(state => state.product?.settings?.wallet_enabled === true) && !WALLET_MENU_HIDDEN
  return getTopBarUtilityMenus({ isPhone: isPhone(), isConnected, hasSearch: offersSearch, walletEnabled })
}
