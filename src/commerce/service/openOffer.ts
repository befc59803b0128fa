// Whether the page in front offers something to buy. Whoever pays may have to look something up in another application
// meanwhile, so what draws an offer stays open while this one is hidden.
import { useFocusEffect } from '../../app/routes/page'

let open = 0

export const isOfferOpen = (): boolean => open > 0

function countOffer(): () => void {
  open++
  return () => {
    open--
  }
}

/** Called by each offer. */
export const useMarkOfferOpen = (): void => useFocusEffect(countOffer)
