// Checks the outcome of orders that got no response, perhaps in an earlier session, once a profile of their account is
// selected.
import { profileStore } from '../app/stores/profileStore'
import { storedOrders } from '../commerce/service/pendingPurchase'

export function settleOpenOrders(): void {
  profileStore.subscribe(({ currentProfile: { id } }, before) => {
    if (!id || id === before.currentProfile.id || storedOrders().length === 0) return
    // If the code can't be loaded, the next offer checks the order instead.
    import('../commerce/service/purchase').then(
      ({ settlePendingPurchase }) => settlePendingPurchase(),
      () => {},
    )
  })
}
