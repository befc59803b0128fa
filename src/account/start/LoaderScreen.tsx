// Between a sign-in and the choice of a profile: loads the catalogue, and may show the operator's promotion meanwhile.
import { type ReactNode, Suspense, useEffect, useState } from 'react'
import { IS_DEBUGABLE } from '../../app/deployment/debugSwitches'
import { isPhone } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { s } from '../../app/layout/sizes'
import { useBackAction } from '../../app/routes/backHandler'
import { useRoute } from '../../app/routes/page'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import {
  PromotionsAds,
  PromotionsCastoolaAds,
  PromotionsCastoolaFullscreen,
} from '../../commerce/promotions/lazyPromotions'
import { useSignInButtonId } from '../../components/buttons/FormButton'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { Text } from '../../components/texts/Text'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import type { ScreenDescriptor } from '../../schemas/descriptor'
import { usePageTypeReport } from '../../screen/usePageReport'
import { useGlobalStyles } from '../../styles/globalStyles'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import { refreshCatalogue } from '../service/checkAccount'
import { isPairingOnlyBrowser } from '../service/launchPurpose'
import { loadCatalogue } from '../service/loadCatalogue'
import { resetNavigationTo } from '../service/startRoute'

/** A developer has seen it. */
const PROMOTION_SECONDS = IS_DEBUGABLE ? 1 : 5
/** For so long the loaded application waits for a promotion that isn't there yet. */
const PROMOTION_TIMEOUT_MS = 1000
/** The promotion says at its upper edge that it is one. */
const UNDER_LABEL = 36

export function LoaderScreen() {
  const screen = useAppStore(({ application }) => application.screens?.find(({ type }) => type === 'Loader'))
  const promotion = screen?.content?.[0]?.castoolafullscreen
  const isRefresh = useRoute()?.params?.isRefresh === true
  const [isLoaded, setLoaded] = useState(false)
  const [stage, setStage] = useState<'awaited' | 'shown' | 'none'>(promotion == null ? 'none' : 'awaited')
  const [secondsLeft, setSecondsLeft] = useState(PROMOTION_SECONDS)
  const { top } = useSafeAreaInsets()
  const isOver = stage === 'none' || secondsLeft <= 0

  usePageTypeReport(PageType.LOADER)
  // It can't be left.
  useBackAction(() => {})
  useEffect(() => {
    // Whom a page signs in that only confirms a code, this device may be closed to.
    if (isPairingOnlyBrowser()) resetNavigationTo(ScreenNames.LoginCode)
    else void (isRefresh ? refreshCatalogue() : loadCatalogue()).then(setLoaded)
  }, [isRefresh])
  useEffect(() => {
    if (!isLoaded) return
    if (isOver) return resetNavigationTo(ScreenNames.Profiles)
    const timer =
      stage === 'shown'
        ? setInterval(() => setSecondsLeft(seconds => seconds - 1), 1000)
        : setTimeout(() => setStage('none'), PROMOTION_TIMEOUT_MS)
    return () => clearInterval(timer)
  }, [isLoaded, isOver, stage])

  return (
    <ScreenWrapper testID="loader_view_container" style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {promotion != null && (
        <Promotion onError={() => setStage('none')}>
          <View style={StyleSheet.absoluteFill}>
            <PromotionsCastoolaFullscreen styling={promotion} onAnswer={hasAd => setStage(hasAd ? 'shown' : 'none')} />
          </View>
        </Promotion>
      )}
      <View style={{ marginTop: top + s(UNDER_LABEL) }}>
        <Ads entry={screen?.header?.[0]} />
      </View>
      <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        {stage === 'shown' ? (
          <Countdown seconds={secondsLeft} />
        ) : (
          <ActivityIndicator testID="loader_activity_indicator" color={ON_PAGE_COLOR} />
        )}
      </View>
      <Ads entry={screen?.footer?.[0]} />
    </ScreenWrapper>
  )
}

function Ads({ entry }: { entry: NonNullable<ScreenDescriptor['header']>[number] | undefined }) {
  return (
    <Promotion>
      {entry?.ads && <PromotionsAds styling={entry.ads} />}
      {entry?.castoolaads && <PromotionsCastoolaAds styling={entry.castoolaads} />}
    </Promotion>
  )
}

/** Neither its code nor a fault in it may keep anybody from watching. */
const Promotion = ({ onError, children }: { onError?: () => void; children: ReactNode }) => (
  <ErrorBoundary place="overlay" onError={onError}>
    <Suspense>{children}</Suspense>
  </ErrorBoundary>
)

function Countdown({ seconds }: { seconds: number }) {
  const { color, text_bold } = useGlobalStyles().getPressableText(useSignInButtonId())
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
