// The page for browsing reels by their type, on phones.
import { useEffectEvent, useLayoutEffect } from 'react'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { isPhone } from '../../app/device/platform'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { CurrentScreenTypeProvider, findScreen } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import type { ScreenComponent } from '../../app/routes/screenRegistry'
import { useAppStore } from '../../app/stores/appStore'
import { contentStore, getVerticalsBundles, useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { uiStore } from '../../app/stores/uiStore'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { createVisibilityFilter } from '../../content/visibleItems'
import { View } from '../../focus/primitives'
import { toScreenElements } from '../../schemas/descriptor/elements'
import { ElementList } from '../../screen/ElementList'
import { getFocusOptions } from '../../screen/focusOptions'
import { HeaderElements } from '../../screen/header/HeaderElements'
import { hasOwnScroll } from '../../screen/layouts/layoutChoice'
import { ScrollingPage } from '../../screen/layouts/ScrollingPage'
import { useScreenBack } from '../../screen/useScreenBack'
import { PhonesOnly } from '../PhonesOnly'
import { getVerticalsType, type VerticalsType } from '../service/reel'
import { VerticalsTypeTabs } from './VerticalsTypeTabs'

/**
 * Both components below read the screen through this hook, so the frame and its content follow the
 * same descriptor. It may find none, hence the fallbacks where it is used.
 */
const useScreen = () => useAppStore(({ application }) => findScreen(application, ScreenNames.Verticals))

/**
 * VerticalsBrowse is mounted on phones only. Its hooks can change the stored type of reels, and on
 * other devices they never run.
 */
export const Verticals: ScreenComponent = () => {
  const screen = useScreen()
  useScreenBack(ScreenNames.Verticals, screen)
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')} design={screen?.design}>
      {isPhone() ? (
        <CurrentScreenTypeProvider value={ScreenNames.Verticals}>
          <VerticalsBrowse />
        </CurrentScreenTypeProvider>
      ) : (
        <PhonesOnly />
      )}
    </ScreenWrapper>
  )
}

/**
 * The chosen type of reels, and the function that changes it. The type is in the store, so that it is kept when the
 * page closes.
 */
function useVerticalsBrowse() {
  const typeTab = useContentStore(state => state.verticalsNav.browseType)
  // The type is stored before the timestamp changes, so that grids which reload on the new
  // timestamp already find the new type.
  const setTypeTab = (browseType: VerticalsType) => {
    contentStore.getState().setVerticalsNav({ browseType })
    // Makes the grids load their items again.
    uiStore.setState({ categoryEditTimestamp: serviceTimeMs() })
  }

  // If the chosen type has no reels, the other type is selected.
  const leaveEmptyType = useEffectEvent(() => {
    const reels = getVerticalsBundles().categories.flatMap(({ items }) => items)
    // Hidden reels are dropped before the types are gathered, so a type whose reels are all hidden
    // from this viewer counts as empty.
    const types = new Set(reels.filter(createVisibilityFilter()).map(getVerticalsType))
    // A Set keeps the order of insertion, so this is the type of the first visible reel, or
    // undefined when there is none. In that last case the choice stays as it is. If the stored
    // type is A and the visible reels are all of type B, the set holds only B, and B is selected.
    const [type] = types
    if (type && !types.has(typeTab)) setTypeTab(type)
  })
  // A layout effect runs before the browser paints, so the viewer doesn't first see the tab of an
  // empty type. With no dependencies it runs only when the page opens, and a tab chosen later is
  // not overruled.
  useLayoutEffect(() => leaveEmptyType(), [])

  return { typeTab, setTypeTab }
}

function VerticalsBrowse() {
  // Without a screen, or with one that has no content, the tabs are still drawn above an empty
  // list.
  const { header, content = [] } = useScreen() ?? {}
  const { top } = useNavigationClearance()
  const { typeTab, setTypeTab } = useVerticalsBrowse()
  // Re-renders when another profile is selected, which may see other elements.
  useProfileStore(state => state.selectedProfileId)

  // The same page goes into either frame below; only what scrolls it differs.
  const page = (
    <View style={{ flexGrow: 1, marginTop: top }}>
      <VerticalsTypeTabs value={typeTab} onChange={setTypeTab} />
      <HeaderElements elements={header} />
      <ElementList elements={content} />
    </View>
  )
  const testID = 'verticals_browse_view_container'
  // One element that scrolls by itself is enough to do without the scrolling page, since two
  // scrollers inside each other would compete for the same swipe.
  if (!toScreenElements(content).some(({ kind }) => hasOwnScroll(kind))) {
    return (
      <ScrollingPage type={ScreenNames.Verticals} testID={testID}>
        {page}
      </ScrollingPage>
    )
  }
  // The fixed height gives an element with its own scroll a limit to scroll within.
  return (
    <View testID={testID} style={{ width: '100%', height: '100%' }}>
      {page}
    </View>
  )
}
