// What all sign-in pages share: one sign-in at a time, and the way back.
import { useEffect, useRef, useState } from 'react'
import { createBackoff } from '../../app/requests/backoff'
import type { Route } from '../../app/routes/routeTree'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../diagnostics/service/reports/reportTypes'
import { allowNewProfileList } from '../../profiles/service/documents/knownDocuments'
import { goBackFromSignIn } from '../service/goBackFromSignIn'
import { getUserIp } from '../service/signIn/signIn'
import { abandonSignIn, createSignInGuard, type IsCurrent } from '../service/signIn/signInNumber'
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
    if (!isAutomatic) allowNewProfileList()
    setLoading(true)
    Reporting.sendReport('action', { actionType: ActionType.LOGIN })
    let result: SignInResult
    let isCurrent: IsCurrent
    const patience = isAutomatic ? createBackoff() : undefined
    for (;;) {
      const answer = getUserIp(credentials).catch(() => refusal('error_credentials'))
      // It has taken its number by now.
      isCurrent = createSignInGuard()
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

  return { loading, loginUser, goBack: () => void goBackFromSignIn(route.params) }
}
