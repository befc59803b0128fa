import { useState } from 'react'
import { getGlobals } from '../../../base/app/deployment/globals'

/**
 * Some networks block images from other servers, so a failed image is requested once more through the operator's proxy.
 */
export function useProxiedImage(address: string) {
  const [failedSource, setFailedSource] = useState<string>()
  const isInline = address.startsWith('data:')
  const proxied = `${getGlobals().ProxyUrl}?url=${encodeURIComponent(address)}`
  const source = !isInline && (failedSource === address || failedSource === proxied) ? proxied : address
  return { source, hasFailed: failedSource === source, onError: () => setFailedSource(source) }
}
