// Every change of screen goes through here. Callers name only the screen. Until the navigation root stands, steps are
// dropped.
import { useSyncExternalStore } from 'react'
import { createListeners } from '../../host/listeners'
import { isTV } from '../device/platform'
import { authStore } from '../stores/authStore'
import { navigationStore } from '../stores/navigationStore'
import { recordBackStep, recordNavStep } from './navigationHistory'
import {
  back,
  backTo,
  canGoBack,
  createState,
  currentRoute,
  type NewState,
  navigate,
  push,
  type Route,
  type RouteParams,
  type RouteState,
  replace,
  reset,
} from './routeTree'
import { ScreenNames } from './screenNames'
import { scrollTracker } from './scrollTracker'

const SETTLE_MS = 500

let tree: RouteState | undefined
const listeners = createListeners()

function show(next: RouteState | undefined): void {
  if (next === tree) return
  tree = next
  listeners.emit()
}

/** Opens the first screen; the returned function closes everything. */
export function startNavigation(firstScreen: string): () => void {
  const started = createState({ routes: [{ name: firstScreen }] })
  show(started)
  return () => show(undefined)
}

let settling: ReturnType<typeof setTimeout> | undefined

/** On a television the performance watch holds still while a screen changes. */
export function pausePerformanceWatch(): void {
  if (!isTV()) return
  clearTimeout(settling)
  navigationStore.setState({ isNavigating: true })
  settling = setTimeout(() => navigationStore.setState({ isNavigating: false }), SETTLE_MS)
}

function goForward(step: typeof push, name: string, params?: RouteParams, nested?: boolean): void {
  if (!tree) return
  pausePerformanceWatch()
  recordNavStep(name, params)
  show(step(tree, name, params, nested))
}

function goBack(to: (tree: RouteState) => RouteState): void {
  if (!tree) return
  pausePerformanceWatch()
  recordBackStep(currentRoute(tree).name)
  show(to(tree))
}

export const Navigation = {
  /** Returns to the screen if it is open, else opens it. */
  navigate: (name: string, params?: RouteParams) => goForward(navigate, name, params),
  /** `nested`: a screen of the menu gets a menu of its own, as when a player leads on to a details screen. */
  push: (name: string, params?: RouteParams, nested?: boolean) => goForward(push, name, params, nested),
  replace: (name: string, params?: RouteParams, nested?: boolean) => goForward(replace, name, params, nested),
  reset(state: NewState): void {
    if (!tree) return
    scrollTracker.reset()
    show(reset(state))
  },
  goBack: () => goBack(back),
  canGoBack: (): boolean => tree !== undefined && canGoBack(tree),
  /** To the start, as long as nobody has chosen a profile. */
  goHome(): void {
    const home = tree && backTo(tree, ScreenNames.Home)
    if (!authStore.getState().profiled) Navigation.reset({ routes: [{ name: ScreenNames.Language }] })
    else if (!home) Navigation.reset({ routes: [{ name: ScreenNames.Home }] })
    else if (home !== tree) {
      scrollTracker.reset()
      goBack(() => home)
    }
  },
  getCurrentRoute: (): Route | undefined => tree && currentRoute(tree),
  getState: (): RouteState | undefined => tree,
  /** Told after each change of the open screens. */
  subscribe: listeners.add,
}

export const useRouteTree = (): RouteState | undefined => useSyncExternalStore(listeners.add, Navigation.getState)
