// State through which overlays, players and menus make other components leave space, hide or stop scrolling.
import { createStore } from './createStore'

type UiState = {
  isTVMiniPlayerVisible: boolean
  // The height of the floating mini player, or 0 without it.
  audioPlayerPadding: number
  pwaBottomPadding: number
  // True while a trailer fills the page in front: menus and bars are hidden, and media keys don't control the audio
  // player.
  hideNavbar: boolean
  // The number of visible pages that hide the top bar. It stays hidden until this is 0.
  splitTopHiddenCount: number
  hideSplitTop: boolean
  disableScroll: boolean
  showProgramDetails: boolean
  isOnboardingFinished: boolean
  // The time at which the viewer's own categories last changed.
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
