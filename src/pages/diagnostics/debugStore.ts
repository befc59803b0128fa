import { createStore } from '../../base/app/stores/createStore'

/**
 * `bundleUpdateTS` is the time when a tester last saved or deleted changes to the descriptor. A new value remounts the
 * navigation.
 */
export const useDebugStore = createStore(() => ({ bundleUpdateTS: 0 }))
