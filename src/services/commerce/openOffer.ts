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

/** `isOfferOpen` only counts the offers whose components call this hook. */
export const useMarkOfferOpen = (): void => useFocusEffect(countOffer)
