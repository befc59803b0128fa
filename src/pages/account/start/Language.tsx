// Asks whether the account of a link may replace the stored one, then for the language.
import { useEffect, useEffectEvent, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore, useAuthStore } from '../../../base/app/stores/authStore'
import { getLanguage } from '../../../base/app/texts/texts'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { Image } from '../../../kit/components/images/Image'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { VersionCode } from '../../../kit/components/VersionCode'
import { View } from '../../../kit/focus/primitives'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { Modal } from '../../../kit/modals/Modal'
import { useBrandingLogo } from '../../../kit/styles/branding'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { isDeviceGuest } from '../../../services/account/signInMethods/guestAccount'
import { continueStartup, selectAppLanguage } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { CentredPage } from '../CentredPage'

export function Language({ route }: { route: Route }) {
  const [showsLanguages, setShowsLanguages] = useState(false)
  const offeredAccount = useAuthStore(state => state.offeredSignIn)
  // A guest account is replaced without a question: the device can find it again.
  const asksAboutAccount = offeredAccount !== null && !isDeviceGuest(authStore.getState().userId)
  const continueStart = (isAccepted: boolean) => {
    authStore.setState({ ...(isAccepted && offeredAccount), offeredSignIn: null })
    setShowsLanguages(!continueStartup(route.params))
  }
  const skipQuestion = useEffectEvent(() => {
    if (!asksAboutAccount) continueStart(true)
  })
  useEffect(() => skipQuestion(), [])
  usePageTypeReport(PageType.LANGUAGE)

  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {showsLanguages && <LanguageList onChoose={(name, code) => selectAppLanguage(name, code, route.params)} />}
      <VersionCode />
      {asksAboutAccount ? <AccountQuestion userId={offeredAccount.userId} onAnswer={continueStart} /> : <ExitModal />}
    </ScreenWrapper>
  )
}

function AccountQuestion({ userId, onAnswer }: { userId?: string; onAnswer: (isAccepted: boolean) => void }) {
  const translate = useTranslation()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  return (
    <Modal
      type="affinity_opt_in"
      testID="other_account"
      styling={useGlobalStyles().getModal(modalId)}
      title={`${translate('signin')}: ${userId}`}
      subtext={translate('other_account')}
      setShowModal={onAnswer}
      submitChoice={() => onAnswer(true)}
    />
  )
}

function LanguageList({ onChoose }: { onChoose: (name: string, code: string) => void }) {
  const translate = useTranslation()
  const { settings, authentication } = useAppStore(state => state.application)
  const width = useRealDimensions().width * (isPhone() ? 0.8 : 0.3)
  const logo = useBrandingLogo()
  return (
    <CentredPage testID="language_view_container">
      {logo !== '' && (
        <Image
          testID="language_logo_image"
          uri={logo}
          contentFit="contain"
          style={{ width: width * 0.7, height: s(64), marginBottom: s(24) }}
        />
      )}
      <View role="group" aria-label={translate('selected_language')} style={{ display: 'contents' }}>
        {settings?.languages?.map(({ name = '', code = '' }, index) => (
          <FormButton
            key={name}
            testID="language_button"
            focusKey={`language-${name}`}
            label={getLanguage(name) || name}
            literalLabel
            width={width}
            buttonId={authentication?.language?.components?.button?._id}
            hasPreferredFocus={index === 0}
            onPress={() => onChoose(name, code)}
          />
        ))}
      </View>
    </CentredPage>
  )
}
