// Tells the other tabs of this build that something stored has changed.
import { pageGlobal, withPlatformPrefix } from '../page'

/**
 * `onNews` hears the other tabs. Gives the way to tell them. Old browsers have none, nor have some whose viewer forbids
 * storage: their tabs see it when they load.
 */
export function openTabChannel<News = void>(name: string, onNews: (news: News) => void): (news: News) => void {
  if (!pageGlobal('BroadcastChannel')) return () => {}
  try {
    const channel = new BroadcastChannel(withPlatformPrefix(name))
    channel.onmessage = ({ data }) => onNews(data)
    return news => channel.postMessage(news)
  } catch {
    return () => {}
  }
}
