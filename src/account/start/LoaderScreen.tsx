// Between a sign-in and the choice of a profile: loads the catalogue, and may show the operator's promotion meanwhile.
import { useEffect, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useFocusEffectBackHandler } from '../../app/routes/backHandler'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { useSignInButton } from '../../components/buttons/FormButton'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { Text } from '../../components/texts/Text'
import { PageType } from '../../diagnostics/service/reports/names'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import type { ScreenDescriptor } from '../../schemas/descriptor'
import { PromotionsAds, PromotionsCastoolaAds, PromotionsCastoolaFullscreen } from '../../screen/laterElements'
import { usePageTypeReport } from '../../screen/usePageReport'
import { useGlobalStyles } from '../../styles/globalStyles'
import { loadCatalogue } from '../service/loadCatalogue'
import { replaceAllWith } from '../service/startRoute'

const PROMOTION_SECONDS = 5

export function LoaderScreen() {
  const screen = useAppStore(({ application }) => application.screens?.find(({ type }) => type === 'Loader'))
  const promotion = screen?.content?.[0]?.castoolafullscreen
  const [isLoaded, setLoaded] = useState(false)
  const [secondsLeft, setSecondsLeft] = useState(PROMOTION_SECONDS)
  const isWaiting = promotion != null && secondsLeft > 0

  usePageTypeReport(PageType.LOADER)
  useFocusEffectBackHandler(() => true, [])
  useEffect(() => void loadCatalogue().then(setLoaded), [])
  useEffect(() => {
    if (!isLoaded) return
    if (!isWaiting) return replaceAllWith(ScreenNames.Profiles)
    const timer = setInterval(() => setSecondsLeft(seconds => seconds - 1), 1000)
    return () => clearInterval(timer)
  }, [isLoaded, isWaiting])

  return (
    <ScreenWrapper testID="loader_view_container" style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {promotion != null && (
        <View style={StyleSheet.absoluteFill}>
          <PromotionsCastoolaFullscreen styling={promotion} />
        </View>
      )}
      <Ads entry={screen?.header?.[0]} />
      <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        {promotion == null ? (
          <ActivityIndicator testID="loader_activity_indicator" color="#ffffff" />
        ) : (
          <Countdown seconds={secondsLeft} />
        )}
      </View>
      <Ads entry={screen?.footer?.[0]} />
    </ScreenWrapper>
  )
}

function Ads({ entry }: { entry: NonNullable<ScreenDescriptor['header']>[number] | undefined }) {
  return (
    <>
      {entry?.ads && <PromotionsAds styling={entry.ads} />}
      {entry?.castoolaads && <PromotionsCastoolaAds styling={entry.castoolaads} />}
    </>
  )
}

function Countdown({ seconds }: { seconds: number }) {
  const { color, text_bold } = useGlobalStyles().getPressableText(useSignInButton())
  const edge = s(isPhone() ? 35 : 45)
  const plate = { backgroundColor: '#000000', alignItems: 'center', justifyContent: 'center' } as const
  return (
    <>
      <View style={[plate, { width: edge, height: edge, borderRadius: edge / 2 }]}>
        <ActivityIndicator testID="loader_activity_indicator" color="#ffffff" size={s(isPhone() ? 20 : 32)} />
      </View>
      <View style={[plate, { marginTop: s(6), paddingHorizontal: s(8), paddingVertical: s(3), borderRadius: s(5) }]}>
        <Text
          testID="loader_countdown_timer_text"
          style={{ color, fontSize: getFontSize('text-base'), fontWeight: text_bold ? 'bold' : 'normal' }}
        >
          {`00:0${seconds}`}
        </Text>
      </View>
    </>
  )
}
