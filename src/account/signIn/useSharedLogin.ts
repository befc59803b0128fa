// What all sign-in pages share: one sign-in at a time, and the way back.
import { useEffect, useRef, useState } from 'react'
import { createPatience } from '../../app/requests/patience'
import type { Route } from '../../app/routes/routeTree'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { allowNewList } from '../../profiles/service/documents/knownDocuments'
import { leaveSignIn } from '../service/leaveSignIn'
import { getUserIp } from '../service/signIn/signIn'
import { abandonSignIn, currentSignIn, type IsCurrent } from '../service/signIn/signInNumber'
import { refusal, type SignInResult } from '../service/signIn/signInResult'

type Attempt = {
  username: string
  password: string
  retryCount?: number
  /** Nobody has asked for it just now. So nobody is told to sign in while the service can't say a word: it goes on asking. */
  isAutomatic?: boolean
  onSuccess: () => void
  onError: (error: string) => void
}

export function useSharedLogin(route: Route) {
  const [loading, setLoading] = useState(false)
  // Not the state: a second press may come before the page is drawn again.
  const running = useRef<IsCurrent>(undefined)

  useEffect(
    () => () => {
      if (running.current?.()) abandonSignIn()
    },
    [],
  )

  async function loginUser({ onSuccess, onError, isAutomatic, ...credentials }: Attempt): Promise<void> {
    if (running.current) return
    if (!isAutomatic) allowNewList()
    setLoading(true)
    Reporting.sendReport('action', { actionType: ActionType.LOGIN })
    let result: SignInResult
    let isCurrent: IsCurrent
    const patience = isAutomatic ? createPatience() : undefined
    for (;;) {
      const answer = getUserIp(credentials).catch(() => refusal('error_credentials'))
      // It has taken its number by now.
      isCurrent = currentSignIn()
      running.current = isCurrent
      result = await answer
      if (!patience || !result.isUnanswered || !isCurrent()) break
      await patience.pause()
      if (!isCurrent()) break
    }
    patience?.end()
    running.current = undefined
    setLoading(false)
    if (!isCurrent()) return
    if (result.success) onSuccess()
    else onError(result.error)
  }

  return { loading, loginUser, goBack: () => void leaveSignIn(route.params) }
}
