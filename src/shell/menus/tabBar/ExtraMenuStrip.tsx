// A strip along the top edge, with the operator's icon and the extra menus.
import { getContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useUiStore } from '../../../base/app/stores/uiStore'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { useBrandingIcon } from '../../../kit/styles/branding'
import { useExtraMenuButtons } from '../extraMenus'
import { MyTabTopBar } from '../topBar/MyTabTopBar'
import { useSplitTopVisible } from '../topBar/useSplitTopVisible'

const HEIGHT = 25
const GAP = 5

export function ExtraMenuStrip({ activeMenu }: { activeMenu: string | undefined }) {
  const buttons = useExtraMenuButtons()
  const icon = useBrandingIcon()
  const top = Math.max(useSafeAreaInsets().top, s(10))
  const windowWidth = useRealDimensions().width
  const isHidden = useUiStore(state => state.hideSplitTop)
  if (!useSplitTopVisible() || isHidden) return null

  const left = getContentLeftOffset(ScreenNames.Home) + s(GAP)
  const leftOffset = left + s(HEIGHT + GAP)
  return (
    <View
      pointerEvents="none"
      style={{ position: 'absolute', top, left, right: 0, height: s(HEIGHT), flexDirection: 'row', zIndex: 999 }}
    >
      <View testID="bottom_menu_logo_view_container" style={{ marginRight: s(GAP) }}>
        <Image
          uri={icon}
          contentFit="contain"
          testID="bottom_menu_logo_image_element"
          style={{ width: s(HEIGHT), height: s(HEIGHT) }}
        />
      </View>
      <MyTabTopBar buttons={buttons} activeMenu={activeMenu} leftOffset={leftOffset} width={windowWidth - leftOffset} />
    </View>
  )
}
