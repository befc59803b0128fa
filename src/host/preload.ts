import { reachability } from './reachability'

/**
 * Has the browser fetch a file before the code that needs it gets to run. The next `fetch` of the same address takes this
 * answer and sends no request of its own. It takes a failure as well, so nothing is tried without a connection.
 */
export function preload(address: string): void {
  if (!reachability().isInternetReachable) return
  const link = document.createElement('link')
  document.head.append(Object.assign(link, { rel: 'preload', as: 'fetch', crossOrigin: 'anonymous', href: address }))
}
