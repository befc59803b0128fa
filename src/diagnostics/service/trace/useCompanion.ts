import { useEffect } from 'react'
import { companionStore, startPairing } from './companion'

/** How the pairing of a second device stands. It begins with the first caller. */
export function useCompanionPairing() {
  useEffect(startPairing, [])
  return companionStore()
}
