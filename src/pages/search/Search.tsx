// The page that finds titles, people and channels. Its rails are those of the descriptor's screen.
import { isTV } from '../../app/device/platform'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import type { ScreenDescriptor } from '../../schemas/descriptor'
import { getFocusOptions } from '../../screen/focusOptions'
import { ScreenRenderer } from '../../screen/ScreenRenderer'
import { SearchKeyboardLayout } from './SearchKeyboardLayout'
import { SearchLayout } from './SearchLayout'

export type SearchLayoutProps = { route: Route; screen: ScreenDescriptor }

export function Search({ route }: { route: Route }) {
  const screen = useAppStore(state => state.application.screens?.find(({ type }) => type === ScreenNames.Search))
  const Layout = isTV() ? SearchKeyboardLayout : SearchLayout
  return (
    <ScreenWrapper
      testID="page_Search_subpage_view_container"
      style={{ width: '100%', height: '100%' }}
      focusOptions={getFocusOptions('content-screen')}
    >
      {screen ? <Layout route={route} screen={screen} /> : <ScreenRenderer route={route} type={ScreenNames.Search} />}
    </ScreenWrapper>
  )
}
