// How overlays, players and menus tell the rest of the screen to make room or to keep still.
import { createStore } from './createStore'

type UiState = {
  isTVMiniPlayerVisible: boolean
  // What the floating bar of the audio takes. 0 without it.
  audioPlayerPadding: number
  pwaBottomPadding: number
  // A trailer has the whole of the page in front: menus, bars and the keys of the audio make way.
  hideNavbar: boolean
  // How many focused screens ask to hide the top bar; it is hidden while any does.
  splitTopHiddenCount: number
  hideSplitTop: boolean
  disableScroll: boolean
  showProgramDetails: boolean
  isOnboardingFinished: boolean
  // When the viewer's own categories last changed.
  categoryEditTimestamp: number
}

export const uiStore = createStore<UiState>(() => ({
  isTVMiniPlayerVisible: false,
  audioPlayerPadding: 0,
  pwaBottomPadding: 0,
  hideNavbar: false,
  splitTopHiddenCount: 0,
  hideSplitTop: false,
  disableScroll: false,
  showProgramDetails: false,
  isOnboardingFinished: false,
  categoryEditTimestamp: 0,
}))

export const useUiStore = uiStore
