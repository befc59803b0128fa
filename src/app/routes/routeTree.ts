// The open pages, as plain data: the root stack, and inside each of its "Navigator" routes the stack that the menu
// stands around. Each step gives a new tree; what it leaves alone keeps its identity.
import { isMenuRoute, isRootRoute } from './routeNames'

export type RouteParams = Record<string, unknown>
export type Route = { key: string; name: string; params?: RouteParams; state?: RouteState }
/** The last route is the one that shows. */
export type RouteState = { index: number; routes: readonly Route[] }

/** What a caller gives for a route that doesn't exist yet. */
type NewRoute = { name: string; params?: RouteParams; state?: NewState }
export type NewState = { index?: number; routes: readonly NewRoute[] }

export const MENU_NAVIGATOR = 'Navigator'

let created = 0

export function createState({ index, routes }: NewState): RouteState {
  const open = index === undefined ? routes : routes.slice(0, index + 1)
  return stateOf(open.map(({ name, params, state }) => createRoute(name, params, state && createState(state))))
}

const createRoute = (name: string, params?: RouteParams, state?: RouteState): Route => ({
  key: `${name}-${++created}`,
  name,
  params,
  state,
})

const stateOf = (routes: readonly Route[]): RouteState => ({ index: routes.length - 1, routes })
const lastOf = ({ routes }: RouteState) => routes[routes.length - 1] as Route
const withLast = ({ routes }: RouteState, route: Route) => stateOf([...routes.slice(0, -1), route])
const added = ({ routes }: RouteState, route: Route) => stateOf([...routes, route])
const aroundMenu = (inner: RouteState) => createRoute(MENU_NAVIGATOR, undefined, inner)
const menuWith = (name: string, params?: RouteParams) => aroundMenu(stateOf([createRoute(name, params)]))

/** The innermost route that shows. */
export function currentRoute(tree: RouteState): Route {
  const route = lastOf(tree)
  return route.state ? currentRoute(route.state) : route
}

/** The stack that the viewer is in. */
export const currentStack = (tree: RouteState): RouteState => lastOf(tree).state ?? tree

/** Returns to the page if it is open, else adds it. */
function opened(stack: RouteState, name: string, params: RouteParams | undefined): RouteState {
  const at = stack.routes.map(route => route.name).lastIndexOf(name)
  const route = stack.routes[at]
  return route ? stateOf([...stack.routes.slice(0, at), { ...route, params }]) : added(stack, createRoute(name, params))
}

export function navigate(tree: RouteState, name: string, params?: RouteParams): RouteState {
  if (isRootRoute(name)) return opened(tree, name, params)
  if (!isMenuRoute(name)) return tree
  const at = tree.routes.map(route => route.name).lastIndexOf(MENU_NAVIGATOR)
  const menu = tree.routes[at]
  if (!menu?.state) return added(tree, menuWith(name, params))
  return stateOf([...tree.routes.slice(0, at), { ...menu, state: opened(menu.state, name, params) }])
}

type Step = (tree: RouteState, name: string, params?: RouteParams, nested?: boolean) => RouteState

const stepBy =
  (put: typeof added): Step =>
  (tree, name, params, nested = false) => {
    if (isRootRoute(name)) return put(tree, createRoute(name, params))
    if (!isMenuRoute(name)) return tree
    const top = lastOf(tree)
    if (nested || !top.state) return put(tree, menuWith(name, params))
    return withLast(tree, { ...top, state: put(top.state, createRoute(name, params)) })
  }

/** `nested`: a page of the menu gets a menu of its own, as when a player leads on to a details page. */
export const push = stepBy(added)
export const replace = stepBy(withLast)

export function reset(state: NewState): RouteState {
  const next = createState(state)
  return isMenuRoute(lastOf(next).name) ? stateOf([aroundMenu(next)]) : next
}

export const canGoBack = (tree: RouteState): boolean => tree.routes.length > 1 || currentStack(tree).routes.length > 1

export function back(tree: RouteState): RouteState {
  const top = lastOf(tree)
  if (top.state && top.state.routes.length > 1) {
    return withLast(tree, { ...top, state: stateOf(top.state.routes.slice(0, -1)) })
  }
  return tree.routes.length > 1 ? stateOf(tree.routes.slice(0, -1)) : tree
}

/** Back to the first page of that name in the stack that the viewer is in; undefined if there is none. */
export function backTo(tree: RouteState, name: string): RouteState | undefined {
  const top = lastOf(tree)
  const stack = top.state ?? tree
  const at = stack.routes.findIndex(route => route.name === name)
  if (at < 0) return undefined
  if (at === stack.index) return tree
  const shorter = stateOf(stack.routes.slice(0, at + 1))
  return top.state ? withLast(tree, { ...top, state: shorter }) : shorter
}
