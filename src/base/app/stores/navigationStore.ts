// State of the navigation, such as the menu's layout and size.
import { createStore } from './createStore'

/** For usage reports: the type of the element in which a tile was pressed (`ct`), and that of its list (`lt`). */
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
  // Returns the context and clears it.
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
