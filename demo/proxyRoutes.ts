// Hands a request on to another address of this same server. Nothing is ever fetched from outside.
import type { DemoRequest, DemoResponse, DemoRoute } from './http'
import { decodePath, textResponse } from './http'

export function proxyRoutes(ask: (call: DemoRequest) => Promise<DemoResponse>): DemoRoute[] {
  const answer = async (call: DemoRequest) => {
    const address = call.query.get('url') ?? ''
    const target = URL.canParse(address) ? new URL(address) : undefined
    const path = decodePath(target?.pathname ?? '')
    if (target?.origin !== call.origin || !path || path.startsWith('/proxy')) {
      return textResponse(403, 'This proxy answers for its own server only')
    }
    return ask({ ...call, path, query: target.searchParams, isProxied: true })
  }
  return (['GET', 'POST', 'PUT'] as const).map(method => ({ method, path: /^\/proxy\/$/, answer }))
}
