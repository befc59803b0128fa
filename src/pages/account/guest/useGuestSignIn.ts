import { useEffect, useRef, useState } from 'react'
import { createBackoff } from '../../../base/app/requests/backoff'
import type { RouteParams } from '../../../base/app/routes/routeTree'
import { openAfterSignIn } from '../../../services/account/openAfterSignIn'
import { abandonSignIn } from '../../../services/account/signIn/signInGuard'
import type { SignInResult } from '../../../services/account/signIn/signInResult'
import { signInOrRegisterGuest } from '../../../services/account/signInMethods/guestSignIn'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'

/** `begin` signs in and opens the next page. */
export function useGuestSignIn(params: RouteParams | undefined, onFailure: (error: string) => void) {
  const [isBusy, setBusy] = useState(false)
  const backoff = useRef<ReturnType<typeof createBackoff>>(undefined)
  useEffect(
    () => () => {
      if (!backoff.current) return
      backoff.current.end()
      abandonSignIn()
    },
    [],
  )

  async function signIn(): Promise<SignInResult> {
    setBusy(true)
    const result = await signInOrRegisterGuest()
    if (!result.success && result.cause !== 'overtaken') {
      setBusy(false)
      onFailure(result.error)
    }
    return result
  }

  async function begin(): Promise<void> {
    if (backoff.current) return
    const { pause, end } = createBackoff()
    backoff.current = { pause, end }
    Reporting.sendReport('action', { actionType: ActionType.LOGIN })
    let result = await signIn()
    while (result.cause === 'outage') {
      await pause()
      result = await signIn()
    }
    end()
    backoff.current = undefined
    if (result.success) openAfterSignIn('guest', params)
  }

  return { isBusy, begin }
}
