// The page behind a rail's "more": all of its items in a grid.
import { useCallback, useMemo, useState } from 'react'
import { isPhone, isTV } from '../../app/device/platform'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { findScreen } from '../../app/routes/currentScreen'
import { useFocusEffect } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { searchStore } from '../../app/stores/searchStore'
import { FocusableLoader, isFocusableLoaderActive } from '../../components/FocusableLoader'
import { Image } from '../../components/images/Image'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { ContributorContentProvider } from '../../details/people/ContributorContentProvider'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { StyleSheet, View } from '../../focus/primitives'
import { Grid } from '../../rails/grids/Grid'
import type { OverviewParams } from '../../rails/press/headButtons'
import { listTypeOf } from '../../rails/railElements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getFocusOptions } from '../../screen/focusOptions'
import { useHideSplitTop } from '../../screen/scrolling/useHideSplitTop'
import { usePageReport, usePageTypeReport } from '../../screen/usePageReport'
import { useScreenBack } from '../../screen/useScreenBack'
import { useSearchApiFetch } from '../search/useSearchApiFetch'
import { BACK_BUTTON_FOCUS_KEY, OverviewHeader } from './OverviewHeader'
import { overviewGridOf } from './overviewGrid'
import { useAllRailItems } from './useAllRailItems'

export function Overview({ route: { params = {} } }: { route: Route }) {
  const screen = useAppStore(({ application }) => findScreen(application, ScreenNames.Overview))
  useScreenBack(ScreenNames.Overview, screen)
  useHideSplitTop()
  // The operator's statistics know the page under this name.
  usePageTypeReport(PageType.GAMES_WEBVIEW)
  usePageReport(screen)
  const { query, person }: OverviewParams = params
  const rail = <WholeRail params={params} />
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      {query && <OwnSearch query={query} />}
      {person ? <ContributorContentProvider name={person}>{rail}</ContributorContentProvider> : rail}
    </ScreenWrapper>
  )
}

/** Another page may have looked for something else since, and after a new start nobody has looked for anything. */
function OwnSearch({ query }: { query: string }) {
  const lookAgain = useCallback(() => {
    if (searchStore.getState().query !== query) searchStore.getState().setQuery(query)
  }, [query])
  useFocusEffect(lookAgain)
  useSearchApiFetch()
  return null
}

function WholeRail({ params }: { params: OverviewParams }) {
  const whole = useAllRailItems(params)
  const { rail, title, items } = whole
  const [isAwaited] = useState(!items)
  const { top } = useNavigationClearance()
  const { background_portrait, background_landscape, background_lanscape } = rail.content?.list ?? {}
  const background = isPhone() ? background_portrait : (background_landscape ?? background_lanscape)
  return (
    <>
      {background && (
        <Image testID="overview_background_image_element" uri={background} contentFit="cover" style={BEHIND} />
      )}
      <View testID="overview_screen_container" style={{ flex: 1, paddingTop: top + s(10) }}>
        <OverviewHeader rail={rail} categoryName={title} />
        <View testID="overview_content_grid_view_container" style={{ flex: 1 }}>
          {items ? <AllItems {...whole} items={items} isAwaited={isAwaited} /> : <FocusableLoader />}
        </View>
      </View>
    </>
  )
}

type AllItemsProps = { rail: RailDescriptor; title?: string; items: readonly ListedItem[]; isAwaited: boolean }

function AllItems({ rail, title, items, isAwaited }: AllItemsProps) {
  const grid = useMemo(() => overviewGridOf(rail), [rail])
  // A loader that no longer holds the focus has lost it to the menu.
  const [initialFocusIndex] = useState(() => (isTV() && isAwaited && !isFocusableLoaderActive() ? undefined : 0))
  return (
    <Grid
      {...grid}
      dataRails={items}
      categoryName={title}
      screenNameOverride={listTypeOf(rail)}
      initialFocusIndex={initialFocusIndex}
      nextFocusUp={rail.content?.list?.image ? 'top-menu' : BACK_BUTTON_FOCUS_KEY}
    />
  )
}

const BEHIND = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }
