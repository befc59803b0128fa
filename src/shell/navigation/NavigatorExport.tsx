// The pages, and the menu around them.
import { type ComponentType, Suspense } from 'react'
import type { Route, RouteState } from '../../base/app/routes/routeTree'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { BLOCKED_DIRECTION, MENU_BELOW } from '../../kit/focus/focusKeys'
import { View } from '../../kit/focus/primitives'
import { Stack } from './Stack'

export type NavigatorMenuProps = { route: Route }

// An arrow key leaves the pages only for the menu at that side: otherwise, it could lead to a menu at another side.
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
      {/* The menu comes after the pages, so that a page gets the first focus. */}
      <ErrorBoundary level="overlay">
        <Suspense>
          <Menu route={route} />
        </Suspense>
      </ErrorBoundary>
    </View>
  )
}
