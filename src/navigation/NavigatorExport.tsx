// The menu, and the pages that it stands around.
import type { ComponentType } from 'react'
import type { Route, RouteState } from '../app/routes/routeTree'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { FocusGroup } from '../focus/FocusGroup'
import { type Style, View } from '../focus/primitives'
import { Stack } from './Stack'

export type MenuProps = { route: Route }

type Props = {
  state: RouteState
  Menu: ComponentType<MenuProps>
  /** Before the pages, or after them and so over them. */
  navigatorPosition?: 'top' | 'bottom'
  containerStyle?: Style
}

export function NavigatorExport({ state, Menu, navigatorPosition = 'top', containerStyle }: Props) {
  const route = state.routes[state.index] as Route
  const menu = (
    <ErrorBoundary place="overlay" resetKey={route}>
      <Menu route={route} />
    </ErrorBoundary>
  )
  return (
    <View testID="customnavigator_view_container" style={[{ flex: 1 }, containerStyle]}>
      {navigatorPosition === 'top' && menu}
      {/* A page names the menu that lies above or below it: a side menu's entries are never the nearest thing there. */}
      <FocusGroup trapFocusUp trapFocusDown style={{ flex: 1 }}>
        <Stack state={state} />
      </FocusGroup>
      {navigatorPosition === 'bottom' && menu}
    </View>
  )
}
