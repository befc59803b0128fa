// The pages, and the menu above them.
import { type ComponentType, Suspense } from 'react'
import type { Route, RouteState } from '../app/routes/routeTree'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { FocusGroup } from '../focus/FocusGroup'
import { BLOCKED_DIRECTION, MENU_BELOW } from '../focus/focusKeys'
import { View } from '../focus/primitives'
import { Stack } from './Stack'

export type NavigatorMenuProps = { route: Route }

// The focus leaves a page only for the menu at that side. Otherwise, the entries of a menu bar could be the nearest
// target in other directions too.
const FOCUS_OPTIONS = {
  nextFocusUp: ['top-menu', BLOCKED_DIRECTION],
  nextFocusDown: MENU_BELOW,
  nextFocusLeft: ['side-menu', BLOCKED_DIRECTION],
  trapFocusRight: true,
}

export function NavigatorExport({ state, Menu }: { state: RouteState; Menu: ComponentType<NavigatorMenuProps> }) {
  const route = state.routes[state.index] as Route
  return (
    <View testID="customnavigator_view_container" style={{ flex: 1 }}>
      <FocusGroup {...FOCUS_OPTIONS} style={{ flex: 1 }}>
        <Stack state={state} />
      </FocusGroup>
      {/* After the pages, so that a page gets the first focus and not the menu. */}
      <ErrorBoundary level="overlay">
        <Suspense>
          <Menu route={route} />
        </Suspense>
      </ErrorBoundary>
    </View>
  )
}
