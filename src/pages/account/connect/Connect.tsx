// Signs in without a keyboard: the account comes from another device.
import { useEffect, useRef, useState } from 'react'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { Modal } from '../../../kit/modals/Modal'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { openAfterSignIn } from '../../../services/account/openAfterSignIn'
import { chooseService } from '../../../services/account/services'
import { abandonSignIn, beginSignIn, type IsCurrent } from '../../../services/account/signIn/signInGuard'
import type { SignInData } from '../../../services/account/signInMethods/pairing'
import { resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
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
  // Set once the pairing code or a device in the same network has provided an account.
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
