// Checks the outcome of orders that got no response, perhaps in an earlier session, once a profile of their account is
// selected.
import { profileStore } from '../base/app/stores/profileStore'
import { storedOrders } from '../services/commerce/pendingPurchase'

export function settleOpenOrders(): void {
  profileStore.subscribe(({ currentProfile: { id } }, before) => {
    if (!id || id === before.currentProfile.id || storedOrders().length === 0) return
    // If the code can't be loaded, the next offer checks the order instead.
    import('../services/commerce/purchase').then(
      ({ settlePendingPurchase }) => settlePendingPurchase(),
      () => {},
    )
  })
}
