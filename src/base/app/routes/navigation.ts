// Opens and closes pages.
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
  createRouteState,
  currentRoute,
  type NewRouteState,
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

const PAUSE_AFTER_NAVIGATION_MS = 500

let tree: RouteState | undefined
const listeners = createListeners()

function setTree(next: RouteState | undefined): void {
  if (next === tree) return
  tree = next
  listeners.emit()
}

/** Opens the first page, and returns a function that closes all pages. */
export function startNavigation(firstScreen: string): () => void {
  const started = createRouteState({ routes: [{ name: firstScreen }] })
  setTree(started)
  return () => setTree(undefined)
}

let navigatingTimer: ReturnType<typeof setTimeout> | undefined

/** Pauses a television's performance measurements, because dropped frames are normal while a page opens or closes. */
export function pausePerformanceWatch(): void {
  if (!isTV()) return
  clearTimeout(navigatingTimer)
  navigationStore.setState({ isNavigating: true })
  navigatingTimer = setTimeout(() => navigationStore.setState({ isNavigating: false }), PAUSE_AFTER_NAVIGATION_MS)
}

function goForward(step: typeof push, name: string, params?: RouteParams, nested?: boolean): void {
  if (!tree) return
  pausePerformanceWatch()
  recordNavStep(name, params)
  setTree(step(tree, name, params, nested))
}

function goBack(to: (tree: RouteState) => RouteState): void {
  if (!tree) return
  pausePerformanceWatch()
  recordBackStep(currentRoute(tree).name)
  setTree(to(tree))
}

export const Navigation = {
  /** Returns to the page if it is open, or else opens it. A menu page is looked for in the last menu. */
  navigate: (name: string, params?: RouteParams) => goForward(navigate, name, params),
  /** `nested`: a menu page opens in a new menu, even if a menu is in front. */
  push: (name: string, params?: RouteParams, nested?: boolean) => goForward(push, name, params, nested),
  replace: (name: string, params?: RouteParams, nested?: boolean) => goForward(replace, name, params, nested),
  reset(state: NewRouteState): void {
    if (!tree) return
    scrollTracker.reset()
    setTree(reset(state))
  },
  goBack: () => goBack(back),
  canGoBack: (): boolean => tree !== undefined && canGoBack(tree),
  /** Before a profile is chosen, this opens the first page of the start instead. */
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
  /** Calls the listener after each change of the open pages. */
  subscribe: listeners.add,
}

export const useRouteTree = (): RouteState | undefined => useSyncExternalStore(listeners.add, Navigation.getState)
