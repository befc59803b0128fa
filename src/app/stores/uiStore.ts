// How overlays, players and menus tell the rest of the screen to make room or to keep still.
import { createStore } from './createStore'

type UiState = {
  isMiniPlayerVisible: boolean
  isTVMiniPlayerVisible: boolean
  audioPlayerPadding: number
  pwaBottomPadding: number
  hideNavbar: boolean
  // How many focused screens ask to hide the top bar; it is hidden while any does.
  splitTopHiddenCount: number
  hideSplitTop: boolean
  disableScroll: boolean
  showProgramDetails: boolean
  isOnboardingFinished: boolean
  isSystemNavBarHidden: boolean
  // When the viewer's own categories last changed.
  categoryEditTimestamp: number
}

export const uiStore = createStore<UiState>(() => ({
  isMiniPlayerVisible: false,
  isTVMiniPlayerVisible: false,
  audioPlayerPadding: 0,
  pwaBottomPadding: 0,
  hideNavbar: false,
  splitTopHiddenCount: 0,
  hideSplitTop: false,
  disableScroll: false,
  showProgramDetails: false,
  isOnboardingFinished: false,
  isSystemNavBarHidden: false,
  categoryEditTimestamp: 0,
}))

export const useUiStore = uiStore
