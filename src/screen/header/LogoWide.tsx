// A picture of the operator's across the whole content.
import { isPhone } from '../../app/device/platform'
import { getContentAreaWidth } from '../../app/layout/contentWidth'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useCurrentScreenName } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { RemoteImage } from '../../components/images/RemoteImage'
import { View } from '../../focus/primitives'
import { useTopClearanceOwnedAbove } from '../../hero/heroCollapse'

export function LogoWide({ styling }: { styling: { portrait?: string; landscape?: string } }) {
  const theme = useAppStore(state => state.application.theme)
  const isHome = useCurrentScreenName() === ScreenNames.Home
  const { top } = useSafeAreaInsets()
  // A plain page has made room for the menu above, and leaves the one at its side to each element.
  const { left } = useNavigationClearance()
  const isOnPlainPage = useTopClearanceOwnedAbove()
  const uri = isPhone() ? styling.portrait : styling.landscape
  if (!uri) return null
  return (
    <View
      testID="logowide_view_container"
      style={{
        marginLeft: s(10) + (isOnPlainPage ? left : 0),
        marginRight: s(3),
        marginTop: top + (isHome ? 0 : s(Number(theme?.rails_top_margin))),
        marginBottom: isHome ? 0 : s(Number(theme?.rails_bottom_margin)),
      }}
    >
      <View testID="logowide_image_view_container" style={{ alignItems: 'center', padding: s(3) }}>
        <RemoteImage uri={uri} desiredWidth={getContentAreaWidth(s(30))} />
      </View>
    </View>
  )
}
