// The operator's legal notice, as a page of its own or inside the settings.
import { useRef } from 'react'
import { OVERSCAN } from '../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../base/app/layout/windowDimensions'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { usePageTypeReport } from '../../elements/screen/usePageReport'
import { Pressable } from '../../kit/components/Pressable'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { HTMLRenderer } from '../../kit/components/texts/HTMLRenderer'
import { getAuthenticationText } from '../../kit/components/texts/operatorText'
import { BLOCKED_DIRECTION } from '../../kit/focus/focusKeys'
import { type ScrollHandle, ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { scrollHalfPage } from '../../kit/focus/scrolling/scrollHalfPage'
import { useFocusStyles } from '../../kit/styles/focusStyles'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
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
        // As on the other pages of the settings, the up and down arrows don't leave the page.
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
