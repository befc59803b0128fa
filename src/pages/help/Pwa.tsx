/*
 * Shows translated installation instructions between a heading and a back button. The texts come
 * from translations, while the look of the heading and the id of the button come from the
 * application's authentication settings in the store. The instructions are in a scroll view of
 * their own, so the heading and the button stay in place.
 */
import { getFontSize } from '../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { getRealWidth, s } from '../../base/app/layout/sizes'
import { Navigation } from '../../base/app/routes/navigation'
import { useAppStore } from '../../base/app/stores/appStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../elements/screen/usePageReport'
import { FormButton } from '../../kit/components/buttons/FormButton'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import { PageType } from '../../services/diagnostics/reports/reportTypes'

/**
 * Each entry is the translation key, the React key and a part of the test ids: 'pwa_safari' gives
 * `pwa_pwa_safari_row`. Renaming one changes the text that is looked up as well as the ids. The
 * order here is the order on the page.
 */
const BROWSERS = ['pwa_android', 'pwa_safari', 'pwa_samsung', 'pwa_windows']

/** Explains how to install the application from a browser. */
export function Pwa() {
  const translate = useTranslation()
  // The authentication settings may be absent; both names are then undefined, and the optional
  // reads below let the page render with its defaults.
  const { disclaimer, pwa } = useAppStore(({ application }) => application.authentication) ?? {}
  // The heading borrows the style of the disclaimer's header. Without a colour it uses the page's
  // standard one, and without `title_bold` it has normal weight.
  const { title_bold, title_color } = disclaimer?.header ?? {}
  const { left } = useNavigationClearance()
  // The heading and the instructions share the height left above the button 1 to 4: of 500, they
  // get 100 and 400. `minHeight: 0` on the instructions lets them shrink below their content, so
  // they scroll instead of pushing the button off the page.
  const { top, bottom } = useSafeAreaInsets()
  usePageTypeReport(PageType.PWA)
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      <View
        testID="pwa_view_container"
        style={{ flex: 1, minHeight: 0, marginLeft: left, paddingTop: top, paddingBottom: bottom + s(16) }}
      >
        <View
          testID="pwa_view_container_2"
          style={{ flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: s(16) }}
        >
          <Text
            testID="pwa_text_label"
            style={{
              color: title_color ?? ON_PAGE_COLOR,
              fontSize: getFontSize('text-3xl'),
              fontWeight: title_bold ? 'bold' : 'normal',
              textAlign: 'center',
            }}
          >
            {translate('pwa_info')}
          </Text>
        </View>
        <View testID="pwa_view_container_3" style={{ flex: 4, minHeight: 0 }}>
          <ScrollView testID="pwa_installation_instructions_scrollview" style={{ height: '100%' }}>
            <View testID="pwa_view_container_4" style={{ gap: s(16), padding: s(16) }}>
              {BROWSERS.map(key => (
                <View key={key} testID={`pwa_${key}_row`}>
                  <Text testID={`pwa_${key}_text`} style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-base') }}>
                    {translate(key)}
                  </Text>
                </View>
              ))}
            </View>
          </ScrollView>
        </View>
        <View testID="pwa_view_container_13" style={{ alignItems: 'center' }}>
          <FormButton
            label="back"
            hasPreferredFocus
            width={getRealWidth() / 2}
            buttonId={pwa?.components?.button?._id}
            testID="pwa_button"
            onPress={() => Navigation.goBack()}
          />
        </View>
      </View>
    </ScreenWrapper>
  )
}
