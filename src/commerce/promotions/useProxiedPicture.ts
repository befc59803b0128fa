import { useState } from 'react'
import { getGlobals } from '../../app/deployment/globals'

/**
 * Some networks keep the pictures of other servers away: one that fails is asked for once more, through the operator's
 * proxy. `hasFailed`: that failed too.
 */
export function useProxiedPicture(address: string) {
  const [failed, setFailed] = useState<string>()
  const isInline = address.startsWith('data:')
  const proxied = `${getGlobals().ProxyUrl}?url=${encodeURIComponent(address)}`
  const source = !isInline && (failed === address || failed === proxied) ? proxied : address
  return { source, hasFailed: failed === source, onError: () => setFailed(source) }
}
