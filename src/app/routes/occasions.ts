import { onAppState } from '../../host/appState'
import { onReachable } from '../../host/reachability'
import { contentStore } from '../stores/contentStore'
import { Navigation } from './navigation'

/**
 * Hears when what has failed is worth another try: with each change of the open pages, a return to the application, a
 * newly loaded catalogue and a connection. Between those a failure stands still, and asks nobody.
 */
export function onOccasion(tryAgain: () => void): () => void {
  const stops = [
    Navigation.subscribe(tryAgain),
    onReachable(tryAgain),
    onAppState(state => state === 'active' && tryAgain()),
    contentStore.subscribe((now, before) => {
      if (now.dataLoadedTimestamp !== before.dataLoadedTimestamp) tryAgain()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
