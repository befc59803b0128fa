// Hands a request on to another address of this same server. Nothing is ever fetched from outside.
import type { Answer, Call, Route } from './answers'
import { decodePath, plain } from './answers'

export function proxyRoutes(ask: (call: Call) => Promise<Answer>): Route[] {
  const answer = async (call: Call) => {
    const address = call.query.get('url') ?? ''
    const target = URL.canParse(address) ? new URL(address) : undefined
    const path = decodePath(target?.pathname ?? '')
    if (target?.origin !== call.origin || !path || path.startsWith('/proxy')) {
      return plain(403, 'This proxy answers for its own server only')
    }
    return ask({ ...call, path, query: target.searchParams, isProxied: true })
  }
  return (['GET', 'POST', 'PUT'] as const).map(method => ({ method, path: /^\/proxy\/$/, answer }))
}
