// The page that finds titles, people and channels.
import { isTV } from '../../base/app/device/platform'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import type { ScreenDescriptor } from '../../base/schemas/descriptor'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { ScreenRenderer } from '../../elements/screen/ScreenRenderer'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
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
      {screen ? (
        <Layout route={route} screen={screen} />
      ) : (
        <ScreenRenderer route={route} screenType={ScreenNames.Search} type={ScreenNames.Search} />
      )}
    </ScreenWrapper>
  )
}
