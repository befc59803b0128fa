// The menu, and the pages that it stands around.
import type { ComponentType } from 'react'
import type { Route, RouteState } from '../app/routes/routeTree'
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
  const menu = <Menu route={state.routes[state.index] as Route} />
  return (
    <View testID="customnavigator_view_container" style={[{ flex: 1 }, containerStyle]}>
      {navigatorPosition === 'top' && menu}
      <Stack state={state} />
      {navigatorPosition === 'bottom' && menu}
    </View>
  )
}
