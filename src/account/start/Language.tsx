// The first route. It leads on by itself where it can, and otherwise asks for the language.
import { useEffect, useEffectEvent, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { getLanguage } from '../../app/texts/texts'
import { FormButton } from '../../components/buttons/FormButton'
import { Image } from '../../components/images/Image'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { VersionCode } from '../../components/VersionCode'
import { PageType } from '../../diagnostics/service/reports/names'
import { ExitModal } from '../../modals/ExitModal'
import { usePageTypeReport } from '../../screen/usePageReport'
import { useBrandingLogo } from '../../styles/branding'
import { CentredPage } from '../CentredPage'
import { leaveStart, selectAppLanguage } from '../service/startRoute'

export function Language({ route }: { route: Route }) {
  const [isAsking, setAsking] = useState(false)
  const decide = useEffectEvent(() => setAsking(!leaveStart(route.params)))
  useEffect(() => decide(), [])
  usePageTypeReport(PageType.LANGUAGE)

  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {isAsking && <LanguageList onChoose={(name, code) => selectAppLanguage(name, code, route.params)} />}
      <VersionCode />
      <ExitModal />
    </ScreenWrapper>
  )
}

function LanguageList({ onChoose }: { onChoose: (name: string, code: string) => void }) {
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
    </CentredPage>
  )
}
