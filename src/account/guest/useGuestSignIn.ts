import { useEffect, useRef, useState } from 'react'
import type { RouteParams } from '../../app/routes/routeTree'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../diagnostics/service/reports/reportTypes'
import { openAfterSignIn } from '../service/openAfterSignIn'
import { abandonSignIn } from '../service/signIn/signInGuard'
import { OVERTAKEN } from '../service/signIn/signInResult'
import { signInAsGuest } from '../service/signInMethods/guestSignIn'

/**
 * `begin` signs in as a guest and opens the next page; a second call meanwhile is ignored. Leaving the page cancels the
 * sign-in.
 */
export function useGuestSignIn(params: RouteParams | undefined, onFailure: (error: string) => void) {
  const [isBusy, setBusy] = useState(false)
  const isRunning = useRef(false)
  useEffect(
    () => () => {
      if (isRunning.current) abandonSignIn()
    },
    [],
  )

  async function begin(): Promise<void> {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    Reporting.sendReport('action', { actionType: ActionType.LOGIN })
    const result = await signInAsGuest()
    isRunning.current = false
    if (result.success) return void openAfterSignIn('guest', params)
    if (result.code === OVERTAKEN.code) return
    setBusy(false)
    onFailure(result.error)
  }

  return { isBusy, begin }
}
