import { useState } from 'react'
import { getGlobals } from '../../../base/app/deployment/globals'

/**
 * An image that can't be loaded from its server is requested once more through the operator's proxy, in case the
 * network blocks that server.
 */
export function useProxiedImage(address: string) {
  const [failedSource, setFailedSource] = useState<string>()
  const isInline = address.startsWith('data:')
  const proxied = `${getGlobals().ProxyUrl}?url=${encodeURIComponent(address)}`
  const source = !isInline && (failedSource === address || failedSource === proxied) ? proxied : address
  return { source, hasFailed: failedSource === source, onError: () => setFailedSource(source) }
}
