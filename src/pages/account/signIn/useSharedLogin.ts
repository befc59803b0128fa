// The sign-in that the form, pairing and identity providers share.
import { useEffect, useRef, useState } from 'react'
import { createBackoff } from '../../../base/app/requests/backoff'
import type { Route } from '../../../base/app/routes/routeTree'
import { goBackFromSignIn } from '../../../services/account/goBackFromSignIn'
import { getUserIp } from '../../../services/account/signIn/signIn'
import { abandonSignIn, createSignInGuard, type IsCurrent } from '../../../services/account/signIn/signInGuard'
import { refusal, type SignInResult } from '../../../services/account/signIn/signInResult'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'
import { allowNewProfileList } from '../../../services/profiles/documents/knownDocuments'

type Attempt = {
  username: string
  password: string
  retryCount?: number
  /** Retries the sign-in during an outage instead of showing an error. */
  isAutomatic?: boolean
  onSuccess: () => void
  onError: (error: string) => void
}

/** `outage`: why an automatic sign-in is being repeated, as a text for the viewer. */
export function useSharedLogin(route: Route) {
  const [loading, setLoading] = useState(false)
  const [outage, setOutage] = useState('')
  // A ref, not the state: a second press may come before the next render.
  const currentSignIn = useRef<IsCurrent>(undefined)

  useEffect(
    () => () => {
      if (currentSignIn.current?.()) abandonSignIn()
    },
    [],
  )

  async function loginUser({ onSuccess, onError, isAutomatic, ...credentials }: Attempt): Promise<void> {
    if (currentSignIn.current) return
    if (!isAutomatic) allowNewProfileList()
    setLoading(true)
    Reporting.sendReport('action', { actionType: ActionType.LOGIN })
    let result: SignInResult
    let isCurrent: IsCurrent
    const backoff = isAutomatic ? createBackoff() : undefined
    for (;;) {
      const pendingResult = getUserIp(credentials).catch(() => refusal('error_credentials'))
      // `getUserIp` has just begun its sign-in, to which this guard belongs.
      isCurrent = createSignInGuard()
      currentSignIn.current = isCurrent
      result = await pendingResult
      if (!backoff || result.cause !== 'outage' || !isCurrent()) break
      setOutage(result.error)
      await backoff.pause()
      if (!isCurrent()) break
    }
    backoff?.end()
    // After `cancel`, another sign-in may be in progress already.
    if (currentSignIn.current !== isCurrent) return
    currentSignIn.current = undefined
    setLoading(false)
    if (!isCurrent()) return
    if (result.success) onSuccess()
    else onError(result.error)
  }

  /** Ends the sign-in without calling `onSuccess` or `onError`. */
  function cancel(): void {
    abandonSignIn()
    currentSignIn.current = undefined
    setLoading(false)
  }

  return { loading, outage, loginUser, cancel, goBack: () => void goBackFromSignIn(route.params) }
}
