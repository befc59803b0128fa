// The menu around the screens: its kind and the room it takes. Also where the viewer last pressed a tile.
import { createStore } from './createStore'

/** The rail's component type and its list type. */
export type RailContext = { ct: string; lt?: string }

type NavigationState = {
  navigatorType: string
  menuWidth: number
  topMenuHeight: number
  bottomMenuHeight: number
  isMenuDrawerOpen: boolean
  isNavigating: boolean
  lastRailContext: RailContext | null
  setLastRailContext(context: RailContext | null): void
  peekLastRailContext(): RailContext | null
  // Also clears it: a press on a rail explains one page report only.
  consumeLastRailContext(): RailContext | null
}

export const navigationStore = createStore<NavigationState>((set, get) => ({
  navigatorType: 'Bottom Menu',
  menuWidth: 0,
  topMenuHeight: 0,
  bottomMenuHeight: 0,
  isMenuDrawerOpen: false,
  isNavigating: false,
  lastRailContext: null,
  setLastRailContext: lastRailContext => set({ lastRailContext }),
  peekLastRailContext: () => get().lastRailContext,
  consumeLastRailContext: () => {
    const context = get().lastRailContext
    if (context) set({ lastRailContext: null })
    return context
  },
}))

export const useNavigationStore = navigationStore
