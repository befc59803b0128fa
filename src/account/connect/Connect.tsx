// Signs in without a keyboard: the account comes from a computer or a phone.
import { useEffect, useRef, useState } from 'react'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { getTranslation } from '../../app/texts/texts'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { Modal } from '../../modals/Modal'
import { usePageTypeReport } from '../../screen/usePageReport'
import { useGlobalStyles } from '../../styles/globalStyles'
import { openAfterSignIn } from '../service/openAfterSignIn'
import { chooseService } from '../service/services'
import { abandonSignIn, beginSignIn, type IsCurrent } from '../service/signIn/signInGuard'
import type { SignInData } from '../service/signInMethods/pairing'
import { resetNavigationTo } from '../service/startRoute'
import { useSharedLogin } from '../signIn/useSharedLogin'
import { ConnectView } from './ConnectView'
import { usePairingCode } from './usePairingCode'

const leave = () => resetNavigationTo(ScreenNames.Login)

export function Connect({ route }: { route: Route }) {
  const { loginUser } = useSharedLogin(route)
  const { getModal } = useGlobalStyles()
  const webAddress = useAppStore(state => state.application.authentication?.connect?.webtv_url) ?? ''
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  const [isSigningIn, setSigningIn] = useState(false)
  const [error, setError] = useState('')
  // Both the pairing code and a phone may provide an account. Only the first one is used.
  const hasAccount = useRef(false)
  usePageTypeReport(PageType.CONNECT)
  const serviceChoice = useRef<IsCurrent>(undefined)
  useEffect(
    () => () => {
      if (serviceChoice.current?.()) abandonSignIn()
    },
    [],
  )

  async function signIn({ userId, pass, appId }: SignInData): Promise<void> {
    if (hasAccount.current) return
    hasAccount.current = true
    setSigningIn(true)
    authStore.setState({ userId, pass })
    const isCurrent = beginSignIn()
    serviceChoice.current = isCurrent
    const hasService = !appId || (await chooseService(appId, false))
    serviceChoice.current = undefined
    if (!isCurrent()) return
    if (!hasService) return setError(getTranslation('ERROR_SERVICE'))
    await loginUser({
      username: userId,
      password: pass,
      onSuccess: () => openAfterSignIn('connect'),
      onError: setError,
    })
  }

  const code = usePairingCode(data => void signIn(data))
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      <ConnectView
        code={code}
        url={`${webAddress}?connect=true`}
        loading={isSigningIn}
        onIDPLogin={data => void signIn(data)}
        onBack={leave}
      />
      {error !== '' && (
        <Modal
          type="error"
          error={error}
          styling={getModal(modalId)}
          setShowModal={leave}
          testID="connect_modal_element"
        />
      )}
    </ScreenWrapper>
  )
}
