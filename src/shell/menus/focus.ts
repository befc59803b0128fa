import { TOP_BAR_NEXT_FOCUS_DOWN } from './topBar/topBarRow'

export const sideMenuFocusOptions = (activeMenu: string | undefined) => ({
  focusKey: 'side-menu',
  destinations: [`menuitem-${activeMenu}`],
  nextFocusRight: 'content-screen',
  trapFocusUp: true,
  trapFocusDown: true,
  trapFocusLeft: true,
})

export const topMenuFocusOptions = (activeMenu: string | undefined) => ({
  focusKey: 'top-menu',
  destinations: [`menuitem-${activeMenu}`],
  nextFocusDown: TOP_BAR_NEXT_FOCUS_DOWN,
  trapFocusLeft: true,
  trapFocusRight: true,
  trapFocusUp: true,
})
