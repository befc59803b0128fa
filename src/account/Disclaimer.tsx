// The operator's legal notice, as a page of the menu or inside the settings.
import { useRef } from 'react'
import { OVERSCAN } from '../app/layout/contentInsets'
import { useNavigationClearance } from '../app/layout/navigationClearance'
import { s } from '../app/layout/sizes'
import { useContentBottomPadding } from '../app/layout/useContentBottomPadding'
import { useRealDimensions } from '../app/layout/windowDimensions'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames } from '../app/routes/screenNames'
import { useAppStore } from '../app/stores/appStore'
import { Pressable } from '../components/Pressable'
import { ScreenWrapper } from '../components/ScreenWrapper'
import { HTMLRenderer } from '../components/texts/HTMLRenderer'
import { getAuthenticationText } from '../components/texts/operatorText'
import { PageType } from '../diagnostics/service/reports/reportTypes'
import { BLOCKED_DIRECTION } from '../focus/focusKeys'
import { type ScrollHandle, ScrollView } from '../focus/scrolling/ScrollView'
import { scrollHalfPage } from '../focus/scrolling/scrollHalfPage'
import { getFocusOptions } from '../screen/focusOptions'
import { usePageTypeReport } from '../screen/usePageReport'
import { useFocusStyles } from '../styles/focusStyles'
import { PageHeading } from './form/PageHeading'

export function DisclaimerScreen({ route }: { route: Route }) {
  const { header, translations } = useAppStore(state => state.application.authentication?.disclaimer) ?? {}
  const contentWidth = useRealDimensions().width * 0.6
  const clearance = useNavigationClearance()
  const bottom = useContentBottomPadding()
  const text = useRef<ScrollHandle>(null)
  const focusStyle = useFocusStyles({ elementType: 'Inputs' })
  usePageTypeReport(PageType.DISCLAIMER)

  const isInSettings = route.name === ScreenNames.Settings
  const texts = translations?.translations ?? []

  return (
    <ScreenWrapper
      testID="disclaimer_view_container"
      transparentBG={isInSettings}
      focusOptions={{
        ...getFocusOptions('settings-screen', isInSettings ? 'settings-screen' : ''),
        // The up and down arrows are blocked: they would lead to the list of settings, which the left arrow already
        // reaches.
        ...(isInSettings && { trapFocusUp: true, trapFocusDown: true }),
      }}
      style={[
        { flex: 1, minHeight: 0, width: '100%', alignItems: 'center' },
        { paddingTop: s(16), paddingBottom: bottom + s(16) },
        !isInSettings && {
          paddingTop: clearance.top + s(OVERSCAN.vertical),
          paddingLeft: clearance.left,
          paddingBottom: bottom + s(OVERSCAN.vertical),
        },
      ]}
    >
      <PageHeading name="disclaimer" header={header} title="disclaimer" />
      {texts.length > 0 && (
        <Pressable
          testID="disclaimer_text"
          animatorOptions={focusStyle}
          forbidScaleAnimation
          hasPreferredFocus={!isInSettings}
          focusOptions={{
            focusKey: 'disclaimer-text',
            findNextFocus: direction => (scrollHalfPage(text.current, direction) ? BLOCKED_DIRECTION : undefined),
          }}
          style={{ flexShrink: 1, minHeight: 0, maxWidth: '100%', borderRadius: s(6) }}
        >
          <ScrollView
            ref={text}
            testID="disclaimer_scroll_view"
            style={{ flexShrink: 1 }}
            contentContainerStyle={{ padding: s(16) }}
          >
            <HTMLRenderer html={getAuthenticationText(texts)} contentWidth={contentWidth} />
          </ScrollView>
        </Pressable>
      )}
    </ScreenWrapper>
  )
}
