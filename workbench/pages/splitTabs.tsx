/*
 * Fills the application and navigation stores for a split menu during the first render, then shows
 * the tab bar on a plain background with a fixed home route.
 */
import { useState } from 'react'
import { NAVIGATOR_TYPE } from '../../src/base/app/routes/navigatorTypes'
import { appStore } from '../../src/base/app/stores/appStore'
import { navigationStore } from '../../src/base/app/stores/navigationStore'
import { View } from '../../src/kit/focus/primitives'
import { initRegistries } from '../../src/shell/bootstrap'
import { getMenuDimensions } from '../../src/shell/menus/dimensions'
import { MyTabBar } from '../../src/shell/menus/tabBar/MyTabBar'

const extramenus = [{ name: 'Series' }, { name: 'Live Radio', overrides: { English: 'Live Radio' } }]

function setUpSplitMenu(): void {
  initRegistries()
  // The spread keeps the other application settings, so just the extra menus are replaced.
  appStore.setState(({ application }) => ({ application: { ...application, extramenus } }))
  // The dimensions are those of a bottom menu, and the type comes after the spread so that it
  // stays SPLIT.
  navigationStore.setState({ ...getMenuDimensions(NAVIGATOR_TYPE.BOTTOM), navigatorType: NAVIGATOR_TYPE.SPLIT })
}

// The tab bar of a split menu.
export default function SplitTabsPage() {
  // A lazy initialiser runs before the children render, whereas an effect would run after the tab
  // bar's first render.
  useState(setUpSplitMenu)
  return (
    <View style={{ flex: 1, backgroundColor: '#182138' }}>
      <MyTabBar route={{ key: 'home', name: 'Home' }} />
    </View>
  )
}
