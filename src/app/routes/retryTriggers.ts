import { onAppState } from '../../host/appState'
import { createListeners } from '../../host/listeners'
import { onReachable } from '../../host/reachability'
import { contentStore } from '../stores/contentStore'
import { Navigation } from './navigation'

const codeLoaded = createListeners()
/** A page had to be shown without it. */
export const notifyCodeLoaded = codeLoaded.emit

/**
 * Hears when what has failed is worth another try: with each change of the open pages, a return to the application, a
 * newly loaded catalogue, a connection and code that has come after all. Between those a failure stands still, and asks
 * nobody.
 */
export function onRetryTrigger(tryAgain: () => void): () => void {
  const stops = [
    Navigation.subscribe(tryAgain),
    onReachable(tryAgain),
    codeLoaded.add(tryAgain),
    onAppState(state => state === 'active' && tryAgain()),
    contentStore.subscribe((now, before) => {
      if (now.dataLoadedTimestamp !== before.dataLoadedTimestamp) tryAgain()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
