// The operator's proxy. It forwards requests to other paths of this server only.
import type { DemoRequest, DemoResponse, DemoRoute } from './http'
import { decodePath, textResponse } from './http'

/**
 * The three routes share one handler. The rest of the request, such as its method and headers, is
 * passed on unchanged.
 */
export function proxyRoutes(forward: (request: DemoRequest) => Promise<DemoResponse>): DemoRoute[] {
  const forwardRequest = async (request: DemoRequest) => {
    const address = request.query.get('url') ?? ''
    const target = URL.canParse(address) ? new URL(address) : undefined
    const path = decodePath(target?.pathname ?? '')
    // The path is compared after decoding, so "/%70roxy/" is refused like "/proxy/" and no request
    // is forwarded in a circle.
    if (target?.origin !== request.origin || !path || path.startsWith('/proxy')) {
      return textResponse(403, 'This proxy only forwards to its own server')
    }
    return forward({ ...request, path, query: target.searchParams, isProxied: true })
  }
  return (['GET', 'POST', 'PUT'] as const).map(method => ({ method, path: /^\/proxy\/$/, respond: forwardRequest }))
}
