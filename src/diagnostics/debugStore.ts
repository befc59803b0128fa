import { createStore } from '../app/stores/createStore'

/** `bundleUpdateTS`: when a tester last changed the descriptor. Navigation is then built anew. */
export const useDebugStore = createStore(() => ({ bundleUpdateTS: 0 }))
