import { createStore } from '../../base/app/stores/createStore'

/** `bundleUpdateTS` is the time of a tester's last change of the descriptor. A new value remounts the navigation. */
export const useDebugStore = createStore(() => ({ bundleUpdateTS: 0 }))
