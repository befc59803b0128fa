// The page for browsing reels by their type, on phones.
import { useEffectEvent, useLayoutEffect } from 'react'
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { isPhone } from '../../../base/app/device/platform'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { CurrentScreenTypeProvider, findScreen } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { ScreenComponent } from '../../../base/app/routes/screenRegistry'
import { useAppStore } from '../../../base/app/stores/appStore'
import { contentStore, getVerticalsBundles, useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { uiStore } from '../../../base/app/stores/uiStore'
import { ElementList } from '../../../elements/screen/ElementList'
import { getFocusOptions } from '../../../elements/screen/focusOptions'
import { HeaderElements } from '../../../elements/screen/header/HeaderElements'
import { hasOwnScroll } from '../../../elements/screen/layouts/layoutChoice'
import { ScrollingPage } from '../../../elements/screen/layouts/ScrollingPage'
import { useScreenBack } from '../../../elements/screen/useScreenBack'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { View } from '../../../kit/focus/primitives'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import { getVerticalsType, type VerticalsType } from '../../../services/verticals/reel'
import { PhonesOnlyNotice } from '../PhonesOnlyNotice'
import { VerticalsTypeTabs } from './VerticalsTypeTabs'

const useScreen = () => useAppStore(({ application }) => findScreen(application, ScreenNames.Verticals))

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
        <PhonesOnlyNotice />
      )}
    </ScreenWrapper>
  )
}

/** The chosen type of reels, which the store keeps when the page closes. */
function useVerticalsBrowse() {
  const typeTab = useContentStore(state => state.verticalsNav.browseType)
  const setTypeTab = (browseType: VerticalsType) => {
    contentStore.getState().setVerticalsNav({ browseType })
    // Makes the grids read their items again.
    uiStore.setState({ categoryEditTimestamp: serviceTimeMs() })
  }

  // If only the other type has reels, that type is selected.
  const leaveEmptyType = useEffectEvent(() => {
    const reels = getVerticalsBundles().categories.flatMap(({ items }) => items)
    const types = new Set(reels.filter(createVisibilityFilter()).map(getVerticalsType))
    const [type] = types
    if (type && !types.has(typeTab)) setTypeTab(type)
  })
  useLayoutEffect(() => leaveEmptyType(), [])

  return { typeTab, setTypeTab }
}

function VerticalsBrowse() {
  const { header, content = [] } = useScreen() ?? {}
  const { top } = useNavigationClearance()
  const { typeTab, setTypeTab } = useVerticalsBrowse()
  // Re-renders when another profile is selected.
  useProfileStore(state => state.selectedProfileId)

  const page = (
    <View style={{ flexGrow: 1, marginTop: top }}>
      <VerticalsTypeTabs value={typeTab} onChange={setTypeTab} />
      <HeaderElements elements={header} />
      <ElementList elements={content} />
    </View>
  )
  const testID = 'verticals_browse_view_container'
  if (!content.some(({ kind }) => hasOwnScroll(kind))) {
    return (
      <ScrollingPage type={ScreenNames.Verticals} testID={testID}>
        {page}
      </ScrollingPage>
    )
  }
  return (
    <View testID={testID} style={{ width: '100%', height: '100%' }}>
      {page}
    </View>
  )
}
