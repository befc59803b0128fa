// Whether the page in front shows an offer.
import { useFocusEffect } from '../../base/app/routes/page'

let openOffers = 0

export const isOfferOpen = (): boolean => openOffers > 0

function countOffer(): () => void {
  openOffers++
  return () => {
    openOffers--
  }
}

/** Must be called by every offer: `isOfferOpen` only knows those that do. */
export const useMarkOfferOpen = (): void => useFocusEffect(countOffer)
