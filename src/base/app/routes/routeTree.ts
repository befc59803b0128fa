// The open pages as immutable data: a root stack whose "Navigator" routes contain the pages inside a menu.
import { isMenuRoute, isRootRoute } from './routeNames'

export type RouteParams = Record<string, unknown>
export type Route = { key: string; name: string; params?: RouteParams; state?: RouteState }
/** The last route is the visible one. */
export type RouteState = { index: number; routes: readonly Route[] }

/** The description of a route that is to be created. */
type NewRoute = { name: string; params?: RouteParams; state?: NewRouteState }
export type NewRouteState = { index?: number; routes: readonly NewRoute[] }

export const MENU_NAVIGATOR = 'Navigator'

let routeCount = 0

export function createRouteState({ index, routes }: NewRouteState): RouteState {
  const open = index === undefined ? routes : routes.slice(0, index + 1)
  return stateOf(open.map(({ name, params, state }) => createRoute(name, params, state && createRouteState(state))))
}

const createRoute = (name: string, params?: RouteParams, state?: RouteState): Route => ({
  key: `${name}-${++routeCount}`,
  name,
  params,
  state,
})

const stateOf = (routes: readonly Route[]): RouteState => ({ index: routes.length - 1, routes })
const lastOf = ({ routes }: RouteState) => routes[routes.length - 1] as Route
const replaceLast = ({ routes }: RouteState, route: Route) => stateOf([...routes.slice(0, -1), route])
const append = ({ routes }: RouteState, route: Route) => stateOf([...routes, route])
const wrapInMenu = (inner: RouteState) => createRoute(MENU_NAVIGATOR, undefined, inner)
const createMenu = (name: string, params?: RouteParams) => wrapInMenu(stateOf([createRoute(name, params)]))

/** The route of the visible page. */
export function currentRoute(tree: RouteState): Route {
  const route = lastOf(tree)
  return route.state ? currentRoute(route.state) : route
}

/** The stack that contains the visible page. */
export const currentStack = (tree: RouteState): RouteState => lastOf(tree).state ?? tree

/** Returns to the page if it is open, or else adds it. */
function openIn(stack: RouteState, name: string, params: RouteParams | undefined): RouteState {
  const index = stack.routes.map(route => route.name).lastIndexOf(name)
  const route = stack.routes[index]
  return route
    ? stateOf([...stack.routes.slice(0, index), { ...route, params }])
    : append(stack, createRoute(name, params))
}

export function navigate(tree: RouteState, name: string, params?: RouteParams): RouteState {
  if (isRootRoute(name)) return openIn(tree, name, params)
  if (!isMenuRoute(name)) return tree
  const menuIndex = tree.routes.map(route => route.name).lastIndexOf(MENU_NAVIGATOR)
  const menu = tree.routes[menuIndex]
  if (!menu?.state) return append(tree, createMenu(name, params))
  return stateOf([...tree.routes.slice(0, menuIndex), { ...menu, state: openIn(menu.state, name, params) }])
}

type Step = (tree: RouteState, name: string, params?: RouteParams, nested?: boolean) => RouteState

const createStep =
  (addRoute: typeof append): Step =>
  (tree, name, params, nested = false) => {
    if (isRootRoute(name)) return addRoute(tree, createRoute(name, params))
    if (!isMenuRoute(name)) return tree
    const top = lastOf(tree)
    if (nested || !top.state) return addRoute(tree, createMenu(name, params))
    return replaceLast(tree, { ...top, state: addRoute(top.state, createRoute(name, params)) })
  }

/** `nested`: a menu page opens in a new menu, even if a menu is in front. */
export const push = createStep(append)
export const replace = createStep(replaceLast)

export function reset(state: NewRouteState): RouteState {
  const next = createRouteState(state)
  return isMenuRoute(lastOf(next).name) ? stateOf([wrapInMenu(next)]) : next
}

export const canGoBack = (tree: RouteState): boolean => tree.routes.length > 1 || currentStack(tree).routes.length > 1

export function back(tree: RouteState): RouteState {
  const top = lastOf(tree)
  if (top.state && top.state.routes.length > 1) {
    return replaceLast(tree, { ...top, state: stateOf(top.state.routes.slice(0, -1)) })
  }
  return tree.routes.length > 1 ? stateOf(tree.routes.slice(0, -1)) : tree
}

/** Goes back to the first page with this name in the visible stack. */
export function backTo(tree: RouteState, name: string): RouteState | undefined {
  const top = lastOf(tree)
  const stack = top.state ?? tree
  const index = stack.routes.findIndex(route => route.name === name)
  if (index < 0) return undefined
  if (index === stack.index) return tree
  const shortened = stateOf(stack.routes.slice(0, index + 1))
  return top.state ? replaceLast(tree, { ...top, state: shortened }) : shortened
}
