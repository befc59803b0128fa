// Loads or refreshes the catalogue.
import { type ReactNode, Suspense, useEffect, useState } from 'react'
import { IS_DEBUGABLE } from '../../../base/app/deployment/debugSwitches'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { useRoute } from '../../../base/app/routes/page'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { ScreenDescriptor } from '../../../base/schemas/descriptor'
import { findStyling } from '../../../base/schemas/descriptor/elements'
import {
  PromotionsAds,
  PromotionsCastoolaAds,
  PromotionsCastoolaFullscreen,
} from '../../../elements/commerce/promotions/lazyPromotions'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { useSignInButtonStyleId } from '../../../kit/components/buttons/FormButton'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { Text } from '../../../kit/components/texts/Text'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { refreshCatalogue } from '../../../services/account/checkAccount'
import { isPairingOnlyBrowser } from '../../../services/account/launchPurpose'
import { loadCatalogue } from '../../../services/account/loadCatalogue'
import { resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'

/** Length of the countdown, which begins once the catalogue has loaded and the promotion is shown. */
const PROMOTION_SECONDS = IS_DEBUGABLE ? 1 : 5
/** How long the loaded application waits for a promotion that hasn't arrived yet. */
const PROMOTION_TIMEOUT_MS = 1000
/** Free space above the ads in the header, in design units. */
const LABEL_SPACE = 36

export function LoaderScreen() {
  const screen = useAppStore(({ application }) => application.screens?.find(({ type }) => type === 'Loader'))
  const promotion = findStyling(screen?.content, 'castoolafullscreen')
  const isRefresh = useRoute()?.params?.isRefresh === true
  const [isLoaded, setLoaded] = useState(false)
  const [promotionState, setPromotionState] = useState<'awaited' | 'shown' | 'none'>(
    promotion == null ? 'none' : 'awaited',
  )
  const [secondsLeft, setSecondsLeft] = useState(PROMOTION_SECONDS)
  const { top } = useSafeAreaInsets()
  const isPromotionOver = promotionState === 'none' || secondsLeft <= 0

  usePageTypeReport(PageType.LOADER)
  // The back key does nothing here.
  useBackAction(() => {})
  useEffect(() => {
    if (isPairingOnlyBrowser()) resetNavigationTo(ScreenNames.LoginCode)
    else void (isRefresh ? refreshCatalogue() : loadCatalogue()).then(setLoaded)
  }, [isRefresh])
  useEffect(() => {
    if (!isLoaded) return
    if (isPromotionOver) return resetNavigationTo(ScreenNames.Profiles)
    const timer =
      promotionState === 'shown'
        ? setInterval(() => setSecondsLeft(seconds => seconds - 1), 1000)
        : setTimeout(() => setPromotionState('none'), PROMOTION_TIMEOUT_MS)
    return () => clearInterval(timer)
  }, [isLoaded, isPromotionOver, promotionState])

  return (
    <ScreenWrapper testID="loader_view_container" style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {promotion != null && (
        <Promotion onError={() => setPromotionState('none')}>
          <View style={StyleSheet.absoluteFill}>
            <PromotionsCastoolaFullscreen
              styling={promotion}
              onResult={hasAd => setPromotionState(hasAd ? 'shown' : 'none')}
            />
          </View>
        </Promotion>
      )}
      <View style={{ marginTop: top + s(LABEL_SPACE) }}>
        <Ads entry={screen?.header?.[0]} />
      </View>
      <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        {promotionState === 'shown' ? (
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

/** A promotion whose code fails or loads late doesn't hide the rest of the page. */
const Promotion = ({ onError, children }: { onError?: () => void; children: ReactNode }) => (
  <ErrorBoundary level="overlay" onError={onError}>
    <Suspense>{children}</Suspense>
  </ErrorBoundary>
)

function Countdown({ seconds }: { seconds: number }) {
  const { color, text_bold } = useGlobalStyles().getPressableText(useSignInButtonStyleId())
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
