import { useEffect, useEffectEvent, useState } from 'react'
import { faultText } from '../../app/requests/serviceResponse'
import { showErrorToast } from '../../app/stores/useErrorToast'
import { serviceQuery } from '../service/signIn/accountRequests'
import { POLL_PAUSE_MS, pollPairing, requestPairingCode, type SignInData } from '../service/signInMethods/pairing'

/** A code, and the wait for its confirmation. One that has run out gives way to a new one. */
export function usePairingCode(onPaired: (data: SignInData) => void): string {
  const [code, setCode] = useState('')
  const paired = useEffectEvent(onPaired)

  useEffect(() => {
    let isOpen = true
    let stop = () => {}
    async function begin(isRetry = false): Promise<void> {
      const { code: given, answer } = await requestPairingCode(serviceQuery())
      if (!isOpen) return
      setCode(given)
      if (given) {
        stop = pollPairing(given, serviceQuery(), { onPaired: data => paired(data), onRunOut: () => void begin() })
        return
      }
      if (!isRetry) showErrorToast(faultText(answer))
      const timer = setTimeout(begin, POLL_PAUSE_MS, true)
      stop = () => clearTimeout(timer)
    }
    void begin()
    return () => {
      isOpen = false
      stop()
    }
  }, [])
  return code
}
