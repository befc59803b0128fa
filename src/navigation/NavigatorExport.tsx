// The pages, and the menu that floats over them.
import { type ComponentType, Suspense } from 'react'
import type { Route, RouteState } from '../app/routes/routeTree'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { FocusGroup } from '../focus/FocusGroup'
import { BLOCKED, MENU_BELOW } from '../focus/focusKeys'
import { View } from '../focus/primitives'
import { Stack } from './Stack'

export type NavigatorMenuProps = { route: Route }

// A page is left only for the menu that stands on that side: a bar's entries are near in many directions.
const WAYS_OUT = {
  nextFocusUp: ['top-menu', BLOCKED],
  nextFocusDown: MENU_BELOW,
  nextFocusLeft: ['side-menu', BLOCKED],
  trapFocusRight: true,
}

export function NavigatorExport({ state, Menu }: { state: RouteState; Menu: ComponentType<NavigatorMenuProps> }) {
  const route = state.routes[state.index] as Route
  return (
    <View testID="customnavigator_view_container" style={{ flex: 1 }}>
      <FocusGroup {...WAYS_OUT} style={{ flex: 1 }}>
        <Stack state={state} />
      </FocusGroup>
      {/* After the pages, so that the first focus is never the menu's. */}
      <ErrorBoundary place="overlay">
        <Suspense>
          <Menu route={route} />
        </Suspense>
      </ErrorBoundary>
    </View>
  )
}
