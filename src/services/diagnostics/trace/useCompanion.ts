import { useEffect } from 'react'
import { companionStore, startPairing } from './companion'

/** The state of the pairing with a second device. The pairing begins when the first component uses it. */
export function useCompanionPairing() {
  useEffect(startPairing, [])
  return companionStore()
}
