// The sign-in at the identity provider, whose page replaces this one.
import { useEffect, useEffectEvent, useState } from 'react'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { retrieveJson } from '../../../base/app/stores/jsonStorage'
import { getTranslation } from '../../../base/app/texts/texts'
import { submitForm } from '../../../base/host/window/submitForm'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { ActivityIndicator } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { getAccessToken, getContact, getEvergentConfig } from '../../../services/account/signInMethods/providerRequests'
import { CentredPage } from '../CentredPage'
import { useFormWidth } from '../form/useFormWidth'
import { partnerFormFields } from './partnerForm'
import { useProviderSignIn } from './useProviderSignIn'

export function EvergentIDP({ route }: { route: Route }) {
  const width = useFormWidth()
  const buttonId = useAppStore(state => state.application.authentication?.login?.components?.button?._id)
  const [authCode] = useState(() => authStore.getState().evergentAuthCode)
  const [isWaiting, setWaiting] = useState(Boolean(authCode))
  const { loading, signIn, fail } = useProviderSignIn(route, () => setWaiting(false))

  async function exchange(code: string, isOpen: () => boolean): Promise<void> {
    const accessToken = await getAccessToken(code)
    if (!isOpen()) return
    if (!accessToken) return fail(getTranslation('error_access_token'))
    const account = await getContact(accessToken)
    if (!isOpen()) return
    if (!account) return fail(getTranslation('error_contact'))
    await signIn(account)
  }

  const begin = useEffectEvent(async (isOpen: () => boolean) => {
    authStore.setState({ evergentAuthCode: null })
    if (authCode) void exchange(authCode, isOpen)
    // The provider has returned without a code. Opening its page automatically could repeat that forever.
    else if (authCode === '') fail(getTranslation('error_access_token'))
    // After a sign-out, the provider's page doesn't open automatically: it might sign the previous viewer in again.
    else if ((await retrieveJson('AutoLogin')) !== false && isOpen()) openPartnerPage()
  })
  useEffect(() => {
    let isOpen = true
    void begin(() => isOpen)
    return () => {
      isOpen = false
    }
  }, [])

  function openPartnerPage(): void {
    const config = getEvergentConfig()
    const { uniqueId, model } = deviceStore.getState()
    const isLeaving =
      config && submitForm(config.partnerUrl ?? '', partnerFormFields(config, { uniqueId, name: model }))
    if (!isLeaving) fail('')
  }

  return (
    <CentredPage testID="evergent_login_content">
      {isWaiting || loading ? (
        <ActivityIndicator testID="evergent_activity_indicator" color={ON_PAGE_COLOR} />
      ) : (
        <FormButton
          testID="evergent_login_button"
          focusKey="submit-button"
          label="login"
          width={width}
          buttonId={buttonId}
          hasPreferredFocus
          onPress={openPartnerPage}
        />
      )}
    </CentredPage>
  )
}
