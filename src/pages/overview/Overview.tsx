// The page behind a rail's "more": all of its items in a grid.
import { useMemo, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { findScreen } from '../../app/routes/currentScreen'
import { RoutingData } from '../../app/routes/routingData'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { Image } from '../../components/images/Image'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { PageType } from '../../diagnostics/service/reports/names'
import { StyleSheet, View } from '../../focus/primitives'
import { Grid } from '../../rails/grids/Grid'
import { listTypeOf } from '../../rails/railElements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getFocusOptions } from '../../screen/focusOptions'
import { useHideSplitTop } from '../../screen/scrolling/useHideSplitTop'
import { usePageReport, usePageTypeReport } from '../../screen/usePageReport'
import { useScreenBack } from '../../screen/useScreenBack'
import { BACK_KEY, OverviewHeader } from './OverviewHeader'
import { overviewGridOf } from './overviewGrid'

const NO_RAIL = {} as RailDescriptor

export function Overview() {
  const [{ overviewData = [], overviewPageStyling: rail = NO_RAIL, overviewTitle }] = useState(() => ({
    ...RoutingData,
  }))
  const screen = useAppStore(({ application }) => findScreen(application, ScreenNames.Overview))
  useScreenBack(ScreenNames.Overview, screen)
  useHideSplitTop()
  // The operator's statistics know the page under this name.
  usePageTypeReport(PageType.GAMES_WEBVIEW)
  usePageReport(screen)
  const { top } = useNavigationClearance()
  const grid = useMemo(() => overviewGridOf(rail), [rail])

  const { image, background_portrait, background_landscape, background_lanscape } = rail.content?.list ?? {}
  const background = isPhone() ? background_portrait : (background_landscape ?? background_lanscape)
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      {background && (
        <Image testID="overview_background_image_element" uri={background} contentFit="cover" style={BEHIND} />
      )}
      <View testID="overview_screen_container" style={{ flex: 1, paddingTop: top + s(10) }}>
        <OverviewHeader rail={rail} categoryName={overviewTitle} />
        <View testID="overview_content_grid_view_container" style={{ flex: 1 }}>
          <Grid
            {...grid}
            dataRails={overviewData}
            categoryName={overviewTitle}
            screenNameOverride={listTypeOf(rail)}
            initialFocusIndex={0}
            nextFocusUp={image ? 'top-menu' : BACK_KEY}
          />
        </View>
      </View>
    </ScreenWrapper>
  )
}

const BEHIND = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }
