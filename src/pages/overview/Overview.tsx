// The overview page of a rail: a grid of its items.
import { useCallback, useMemo, useState } from 'react'
import { isPhone, isTV } from '../../base/app/device/platform'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { findScreen } from '../../base/app/routes/currentScreen'
import { useFocusEffect } from '../../base/app/routes/page'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import { searchStore } from '../../base/app/stores/searchStore'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { listTypeOf } from '../../elements/rails/elements'
import { Grid } from '../../elements/rails/grids/Grid'
import type { OverviewParams } from '../../elements/rails/press/headButtons'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { useHideSplitTop } from '../../elements/screen/scrolling/useHideSplitTop'
import { usePageReport, usePageTypeReport } from '../../elements/screen/usePageReport'
import { useScreenBack } from '../../elements/screen/useScreenBack'
import { FocusableLoader, isFocusableLoaderActive } from '../../kit/components/FocusableLoader'
import { Image } from '../../kit/components/images/Image'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { StyleSheet, View } from '../../kit/focus/primitives'
import type { ListedItem } from '../../services/content/catalogue/contentLists'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { ContributorContentProvider } from '../details/people/ContributorContentProvider'
import { useSearchApiFetch } from '../search/useSearchApiFetch'
import { overviewGridOf } from './grid'
import { BACK_BUTTON_FOCUS_KEY, OverviewHeader } from './OverviewHeader'
import { useAllRailItems } from './useAllRailItems'

export function Overview({ route: { params = {} } }: { route: Route }) {
  const screen = useAppStore(({ application }) => findScreen(application, ScreenNames.Overview))
  useScreenBack(ScreenNames.Overview, screen)
  useHideSplitTop()
  // Not a mistake: operators' reports contain this page under that name.
  usePageTypeReport(PageType.GAMES_WEBVIEW)
  usePageReport(screen)
  const { query, person }: OverviewParams = params
  const rail = <OverviewContent params={params} />
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      {query && <RestoredSearch query={query} />}
      {person ? <ContributorContentProvider name={person}>{rail}</ContributorContentProvider> : rail}
    </ScreenWrapper>
  )
}

/**
 * Repeats the search that the rail belongs to: another page may have searched for something else, and after a restart
 * the query is empty.
 */
function RestoredSearch({ query }: { query: string }) {
  const restoreQuery = useCallback(() => {
    if (searchStore.getState().query !== query) searchStore.getState().setQuery(query)
  }, [query])
  useFocusEffect(restoreQuery)
  useSearchApiFetch()
  return null
}

function OverviewContent({ params }: { params: OverviewParams }) {
  const railItems = useAllRailItems(params)
  const { rail, title, items } = railItems
  const [wasLoading] = useState(!items)
  const { top } = useNavigationClearance()
  const { background_portrait, background_landscape, background_lanscape } = rail.content?.list ?? {}
  const background = isPhone() ? background_portrait : (background_landscape ?? background_lanscape)
  return (
    <>
      {background && (
        <Image
          testID="overview_background_image_element"
          uri={background}
          contentFit="cover"
          style={BACKGROUND_STYLE}
        />
      )}
      <View testID="overview_screen_container" style={{ flex: 1, paddingTop: top + s(10) }}>
        <OverviewHeader rail={rail} categoryName={title} />
        <View testID="overview_content_grid_view_container" style={{ flex: 1 }}>
          {items ? <AllItems {...railItems} items={items} wasLoading={wasLoading} /> : <FocusableLoader />}
        </View>
      </View>
    </>
  )
}

type AllItemsProps = { rail: RailDescriptor; title?: string; items: readonly ListedItem[]; wasLoading: boolean }

function AllItems({ rail, title, items, wasLoading }: AllItemsProps) {
  const grid = useMemo(() => overviewGridOf(rail), [rail])
  // On a television, a grid that replaces the loader only takes the focus if the loader had it: the viewer may have
  // moved to the menu.
  const [initialFocusIndex] = useState(() => (isTV() && wasLoading && !isFocusableLoaderActive() ? undefined : 0))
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

const BACKGROUND_STYLE = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }
