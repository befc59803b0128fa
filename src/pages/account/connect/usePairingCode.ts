import { useEffect, useEffectEvent, useState } from 'react'
import { faultText } from '../../../base/app/requests/serviceResponse'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { serviceQuery } from '../../../services/account/signIn/accountRequests'
import {
  POLL_DELAY_MS,
  pollPairing,
  requestPairingCode,
  type SignInData,
} from '../../../services/account/signInMethods/pairing'

/** Returns a pairing code, and polls for its confirmation. */
export function usePairingCode(onPaired: (data: SignInData) => void): string {
  const [code, setCode] = useState('')
  const handlePaired = useEffectEvent(onPaired)

  useEffect(() => {
    let isOpen = true
    let stop = () => {}
    async function begin(isRetry = false): Promise<void> {
      const { code: newCode, response } = await requestPairingCode(serviceQuery())
      if (!isOpen) return
      setCode(newCode)
      if (newCode) {
        stop = pollPairing(newCode, serviceQuery(), {
          onPaired: data => handlePaired(data),
          onExpired: () => void begin(),
        })
        return
      }
      if (!isRetry) showErrorToast(faultText(response))
      const timer = setTimeout(begin, POLL_DELAY_MS, true)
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
