import { onAppState } from '../../host/appState'
import { createListeners } from '../../host/listeners'
import { onReachable } from '../../host/reachability'
import { contentStore } from '../stores/contentStore'
import { Navigation } from './navigation'

const codeLoaded = createListeners()
/** Called when code has loaded after components had failed without it. */
export const notifyCodeLoaded = codeLoaded.emit

/** Calls `retry` after events that may let a failed operation succeed, such as a restored connection. */
export function onRetryTrigger(retry: () => void): () => void {
  const stops = [
    Navigation.subscribe(retry),
    onReachable(retry),
    codeLoaded.add(retry),
    onAppState(state => state === 'active' && retry()),
    contentStore.subscribe((now, before) => {
      if (now.dataLoadedTimestamp !== before.dataLoadedTimestamp) retry()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}
