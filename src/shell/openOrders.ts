// A purchase that was left without an answer, perhaps before a restart, is looked into once its account is back.
import { profileStore } from '../app/stores/profileStore'
import { storedOrders } from '../commerce/service/pendingPurchase'

export function settleOpenOrders(): void {
  profileStore.subscribe(({ currentProfile: { id } }, before) => {
    if (!id || id === before.currentProfile.id || storedOrders().length === 0) return
    // Without its code it waits for the next offer, which looks into it too.
    import('../commerce/service/purchase').then(
      ({ settlePendingPurchase }) => settlePendingPurchase(),
      () => {},
    )
  })
}
