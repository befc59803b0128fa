import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { useTopClearanceOwnedAbove } from '../../hero/heroCollapse'
import { useWideLogoShape, type WideLogoStyling, wideLogoOf } from './wideLogo'

export function LogoWide({ styling }: { styling: WideLogoStyling }) {
  const theme = useAppStore(state => state.application.theme)
  const isHome = useCurrentScreenName() === ScreenNames.Home
  const { top } = useSafeAreaInsets()
  // If a parent already leaves space for a menu at the top, the logo itself leaves space for a menu at the side.
  const { left } = useNavigationClearance()
  const isOnPlainPage = useTopClearanceOwnedAbove()
  const uri = wideLogoOf(styling)
  const { shape, logo } = useWideLogoShape(uri ?? '')
  const width = getContentAreaWidth(s(30))
  if (!uri) return null
  return (
    <View
      ref={logo}
      testID="logowide_view_container"
      style={{
        marginLeft: s(10) + (isOnPlainPage ? left : 0),
        marginRight: s(3),
        marginTop: top + (isHome ? 0 : s(Number(theme?.rails_top_margin))),
        marginBottom: isHome ? 0 : s(Number(theme?.rails_bottom_margin)),
      }}
    >
      <View testID="logowide_image_view_container" style={{ alignItems: 'center', padding: s(3) }}>
        <Image
          uri={uri}
          contentFit="contain"
          style={{ width, height: (width / shape.width) * shape.height, flexShrink: 0 }}
        />
      </View>
    </View>
  )
}
