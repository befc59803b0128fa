// Signs in a television at the identity provider: the viewer confirms a code with another device.
import { useEffect, useEffectEvent, useState } from 'react'
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import type { Route } from '../../../base/app/routes/routeTree'
import { getTranslation } from '../../../base/app/texts/texts'
import type { SignInData } from '../../../services/account/signInMethods/pairing'
import {
  getContact,
  getEvergentConfig,
  poolActivationCode,
} from '../../../services/account/signInMethods/providerRequests'
import { ConnectView } from '../connect/ConnectView'
import { hasBackButton } from '../signIn/loginButtons'
import { useProviderSignIn } from './useProviderSignIn'

const POLL_DELAY_MS = 5000

export function EvergentLID({ route }: { route: Route }) {
  const [nonce] = useState(() => String(serviceTimeMs()))
  const [code, setCode] = useState('')
  const [attempt, setAttempt] = useState(0)
  const [hasFailed, setFailed] = useState(false)
  const { loading, signIn, fail, goBack } = useProviderSignIn(route, () => setFailed(true))
  const onAccount = useEffectEvent((account: SignInData) => void signIn(account))
  const onFailure = useEffectEvent(() => fail(getTranslation('error_network')))
  // After a response without a code, the previous code stays on the page.
  const onCode = useEffectEvent((next: string) => {
    if (next) setCode(next)
    else if (!code && !hasFailed) onFailure()
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt polls again
  useEffect(() => {
    let isOpen = true
    let timer: ReturnType<typeof setTimeout> | undefined
    async function poll(): Promise<void> {
      const response = await poolActivationCode(nonce)
      if (!isOpen) return
      // The polling also continues after a failed request, for which `isVerified` is false.
      if (!response.isVerified) {
        onCode(response.activationCode)
        timer = setTimeout(poll, POLL_DELAY_MS)
        return
      }
      const account = await getContact(response.accessToken)
      if (!isOpen) return
      if (account) onAccount(account)
      else onFailure()
    }
    void poll()
    return () => {
      isOpen = false
      clearTimeout(timer)
    }
  }, [nonce, attempt])

  const retry = () => {
    setFailed(false)
    setAttempt(count => count + 1)
  }
  return (
    <ConnectView
      code={code}
      url={getEvergentConfig()?.qrCodeVerifyUrl ?? ''}
      loading={loading || (!code && !hasFailed)}
      onIDPLogin={account => void signIn(account)}
      onBack={hasBackButton() ? goBack : undefined}
      onRetry={hasFailed ? retry : undefined}
    />
  )
}
