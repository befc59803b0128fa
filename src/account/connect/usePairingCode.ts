import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import { showToast } from '../../components/toasts/showToast'
import { serviceQuery } from '../service/signIn/accountRequests'
import { pollPairing, requestPairingCode, type SignInData } from '../service/waysIn/pairing'

/** A code, and the wait for its confirmation. When the service stops answering, `retry` begins anew. */
export function usePairingCode(onPaired: (data: SignInData) => void) {
  const [code, setCode] = useState('')
  const [hasFailed, setFailed] = useState(false)
  const [attempt, setAttempt] = useState(0)
  const paired = useEffectEvent(onPaired)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt has a code of its own
  useEffect(() => {
    let isOpen = true
    let stop = () => {}
    const onFailure = () => {
      if (!isOpen) return
      setFailed(true)
      showToast('login_error', 'error', { subtitle: 'error_network' })
    }
    requestPairingCode(serviceQuery()).then(given => {
      if (!isOpen) return
      setCode(given)
      stop = pollPairing(given, serviceQuery(), { onPaired: data => paired(data), onFailure })
    }, onFailure)
    return () => {
      isOpen = false
      stop()
    }
  }, [attempt])

  const retry = useCallback(() => {
    setCode('')
    setFailed(false)
    setAttempt(count => count + 1)
  }, [])
  return { code, retry: hasFailed ? retry : undefined }
}
