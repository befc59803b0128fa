import { createStore } from '../../base/app/stores/createStore'

/** A new `bundleUpdateTS` remounts the navigation. */
export const useDebugStore = createStore(() => ({ bundleUpdateTS: 0 }))
