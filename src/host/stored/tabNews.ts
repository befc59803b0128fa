// Tells the other tabs of this build that something stored has changed.
import { ownName, pageGlobal } from '../page'

/** `onNews` hears the other tabs. Gives the way to tell them. Old browsers have none: their tabs see it when they load. */
export function tabNews(name: string, onNews: () => void): () => void {
  if (!pageGlobal('BroadcastChannel')) return () => {}
  const channel = new BroadcastChannel(ownName(name))
  channel.onmessage = onNews
  return () => channel.postMessage(undefined)
}
