// The menu at the left edge: a column of icons that can expand over the page.
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { useRef } from 'react'
import { isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getNavigatorFloatStyles, getNavigatorStyling } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { perfDuration, usePerfFlag } from '../../../base/app/performance/performanceFlags'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { Icon } from '../../../kit/components/icons/Icon'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type Style, View } from '../../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { useBrandingIcon, useBrandingLogo } from '../../../kit/styles/branding'
import { colorShade, isVisibleColor } from '../../../kit/styles/colors'
import { fadedColumn } from '../../../kit/styles/fadedEnds'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { logoTargetMenu } from '../../../services/menus/press'
import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { type MenuButtonItem, Navigators } from '../buttons'
import { NAV_DIMENSIONS } from '../dimensions'
import { sideMenuFocusOptions } from '../focus'
import { NavigatorLogo } from '../NavigatorLogo'
import { NowPlayingEntry } from '../nowPlaying/NowPlayingEntry'
import { AnimatedTop } from '../topBar/AnimatedTop'
import { useMenuVisibility } from '../useMenuVisibility'
import { useNavigatorMenuModel } from '../useNavigatorMenuModel'
import { DrawerBackKey } from './DrawerBackKey'
import { DrawerMenuButton } from './DrawerMenuButton'
import { closeDrawer, drawerHoverHandlers, openDrawerOnKeyFocus, useDrawerState } from './useDrawerState'
import './drawer.css'

const { DRAWER_COLLAPSED_WIDTH, DRAWER_EXPANDED_WIDTH } = NAV_DIMENSIONS
const OPENING_MS = 200
const ENTRY_GAP = 5
const GROUP_GAP = 35

export function Drawer({ route }: NavigatorMenuProps) {
  const isSplit = useNavigationStore(state => state.navigatorType === NAVIGATOR_TYPE.SPLIT)
  const list = useRef<ScrollHandle>(null)
  const model = useNavigatorMenuModel(isSplit ? Navigators.Split_Drawer : Navigators.Drawer, list, route)
  const { menuButtons, activeMenu, onPress } = model
  const { showMenu } = useMenuVisibility(route, model.scrollToActiveMenu)
  const isOpen = useDrawerState()

  const styling = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const isAnimated = usePerfFlag('chromeAnimations') && !isWebBased()
  const logoUri = useBrandingLogo()
  const iconUri = useBrandingIcon()
  const insets = useSafeAreaInsets()
  if (!showMenu) return null

  const { margins, radiusStyle } = getNavigatorFloatStyles({ role: 'left' })
  const { background_closed, background_color1, background_color2 } = styling?.general ?? {}
  const mainStart = mainGroupStart(menuButtons)
  const ends = fadedColumn()
  const openLogoTarget = () => onPress(logoTargetMenu())
  return (
    <>
      <DrawerBackKey isOpen={isOpen} activeMenu={activeMenu} />
      {isSplit && (
        <View
          testID="drawer_menu_animatedtop_view_container"
          style={{ position: 'absolute', top: 0, left: margins.left }}
        >
          <AnimatedTop activeMenu={activeMenu} leftOffset={s(DRAWER_COLLAPSED_WIDTH + 10)} insets={insets} />
        </View>
      )}
      <View
        role="navigation"
        className="drawer"
        dataSet={{ open: isOpen ? '' : undefined }}
        {...drawerHoverHandlers}
        style={{
          position: 'absolute',
          top: margins.top,
          bottom: margins.bottom,
          left: margins.left,
          ...{ '--drawer-duration': `${isAnimated ? perfDuration(OPENING_MS) : 0}ms` },
        }}
      >
        <DrawerGradient colors={[background_color1, background_color2]} radiusStyle={radiusStyle} />
        <View
          testID="drawer_menu_view_container"
          style={{
            flex: 1,
            width: s(isOpen ? DRAWER_EXPANDED_WIDTH : DRAWER_COLLAPSED_WIDTH),
            paddingLeft: s(5),
            paddingRight: s(7),
            backgroundColor: background_closed,
            ...radiusStyle,
          }}
        >
          <NavigatorLogo
            logoUri={logoUri}
            iconUri={iconUri}
            height={s(65)}
            menuOpen={isOpen}
            onPress={openLogoTarget}
          />
          <FocusGroup
            {...sideMenuFocusOptions(activeMenu)}
            onBlur={closeDrawer}
            style={{ flex: 1, marginTop: -ends.room }}
          >
            <ScrollView
              ref={list}
              testID="drawer_menu_scrollview_element"
              style={{ flex: 1, ...ends.view }}
              contentContainerStyle={ends.content}
            >
              <NowPlayingEntry form="drawer" />
              {menuButtons.map((item, index) => {
                const button = (
                  <DrawerMenuButton
                    key={item.menu}
                    item={item}
                    isActive={item.menu === activeMenu}
                    marginBottom={index === mainStart - 1 ? GROUP_GAP : ENTRY_GAP}
                    styling={styling}
                    onPress={onPress}
                    onFocus={openDrawerOnKeyFocus}
                  />
                )
                if (index > mainStart) return button
                return (
                  <ScrollTarget key={item.menu} scrollTarget={0}>
                    {button}
                  </ScrollTarget>
                )
              })}
            </ScrollView>
          </FocusGroup>
          <Footer buttonId={styling?.components?.button?._id} inset={insets.bottom} />
        </View>
      </View>
    </>
  )
}

/** The main group begins with Home or, without Home, with the last entry. */
function mainGroupStart(buttons: readonly MenuButtonItem[]): number {
  const home = buttons.findIndex(({ menu }) => menu === ScreenNames.Home)
  return home < 0 ? buttons.length - 1 : home
}

function DrawerGradient({ colors, radiusStyle }: { colors: (string | undefined)[]; radiusStyle: Style }) {
  // Labels over images would be illegible, so the background is black if the descriptor has no colours.
  const [from, to] = colors.map(color => color || '#000000')
  const backgroundImage = `linear-gradient(to bottom right, ${from}, ${to} 80%)`
  return (
    <View
      className="drawer-backdrop"
      style={[
        { position: 'absolute', top: 0, bottom: 0, width: s(DRAWER_EXPANDED_WIDTH), backgroundImage },
        radiusStyle,
      ]}
    />
  )
}

function Footer({ buttonId, inset }: { buttonId: string | undefined; inset: number }) {
  const { backgroundColor } = useGlobalStyles().getPressable(buttonId)
  return (
    <View
      testID="drawer_menu_arrow_view_container"
      style={{ height: s(35) + inset, paddingBottom: inset, alignItems: 'center', justifyContent: 'center' }}
    >
      <Icon
        icon={faChevronDown}
        size={getFontSize('text-sm')}
        color={colorShade(isVisibleColor(backgroundColor) ? backgroundColor : '#000000', 95)}
      />
    </View>
  )
}
