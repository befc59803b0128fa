// The menu along the left edge, whose labels are visible.
import { useRef } from 'react'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getNavigatorFloatStyles } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { useBrandingLogo } from '../../../kit/styles/branding'
import { fadedColumn } from '../../../kit/styles/fadedEnds'
import { logoTargetMenu } from '../../../services/menus/press'
import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { Navigators } from '../buttons'
import { NAV_DIMENSIONS } from '../dimensions'
import { sideMenuFocusOptions } from '../focus'
import { NavigatorLogo } from '../NavigatorLogo'
import { NowPlayingEntry } from '../nowPlaying/NowPlayingEntry'
import { AnimatedTop } from '../topBar/AnimatedTop'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { useMenuVisibility } from '../useMenuVisibility'
import { useNavigatorMenuModel } from '../useNavigatorMenuModel'
import { LeftMenuButton } from './LeftMenuButton'

export function LeftMenu({ route }: NavigatorMenuProps) {
  const isSplit = useNavigationStore(state => state.navigatorType === NAVIGATOR_TYPE.SPLIT)
  const list = useRef<ScrollHandle>(null)
  const model = useNavigatorMenuModel(isSplit ? Navigators.Split_Left : Navigators.Left, list, route)
  const { menuButtons, activeMenu, onPress } = model
  const { showMenu, isWebTVHidden } = useMenuVisibility(route, model.scrollToActiveMenu)
  const { styling } = useMenuEntryStyles()
  const logoUri = useBrandingLogo()
  const insets = useSafeAreaInsets()
  if (!showMenu || isWebTVHidden) return null

  const { margins, radiusStyle } = getNavigatorFloatStyles({ role: 'left' })
  const ends = fadedColumn()
  const width = s(NAV_DIMENSIONS.LEFT_RAIL_WIDTH)
  // Labels over images would be illegible, so the background is black if the descriptor has no colours.
  const from = styling?.general?.background_color1 || '#000000'
  const to = styling?.general?.background_color2 || from
  return (
    <>
      {isSplit && <AnimatedTop activeMenu={activeMenu} leftOffset={margins.left + width + s(10)} insets={insets} />}
      <View
        testID="left_menu_view_container"
        role="navigation"
        style={{
          position: 'absolute',
          top: margins.top,
          bottom: margins.bottom,
          left: margins.left + insets.left,
          width,
          zIndex: 999,
          backgroundImage: `linear-gradient(to right, ${from} 20%, ${to} 70%)`,
          ...radiusStyle,
        }}
      >
        <NavigatorLogo logoUri={logoUri} onPress={() => onPress(logoTargetMenu())} />
        <FocusGroup {...sideMenuFocusOptions(activeMenu)} style={{ flex: 1, marginTop: -ends.room }}>
          <ScrollView
            ref={list}
            testID="left_scrollview_element"
            style={{ flex: 1, ...ends.view }}
            contentContainerStyle={{ ...ends.content, paddingBottom: ends.room + insets.bottom }}
          >
            <NowPlayingEntry form="left" />
            {menuButtons.map(item => (
              <LeftMenuButton key={item.menu} item={item} isActive={item.menu === activeMenu} onPress={onPress} />
            ))}
          </ScrollView>
        </FocusGroup>
      </View>
    </>
  )
}
