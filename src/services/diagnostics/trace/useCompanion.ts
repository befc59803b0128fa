import { useEffect } from 'react'
import { companionStore, startPairing } from './companion'

export function useCompanionPairing() {
  useEffect(startPairing, [])
  return companionStore()
}
