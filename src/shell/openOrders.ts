// Checks the outcome of the account's stored orders when the selected profile changes.
import { profileStore } from '../base/app/stores/profileStore'
import { storedOrders } from '../services/commerce/pendingPurchase'

export function settleOrdersOnProfileChange(): void {
  profileStore.subscribe(({ currentProfile: { id } }, before) => {
    if (!id || id === before.currentProfile.id || storedOrders().length === 0) return
    // If the code can't be loaded, the orders stay stored.
    import('../services/commerce/purchase').then(
      ({ settlePendingPurchase }) => settlePendingPurchase(),
      () => {},
    )
  })
}
