// State of the user interface that several components share.
import { createStore } from './createStore'

type UiState = {
  isTVMiniPlayerVisible: boolean
  // The height of the mini player of phones, tablets and browsers, with its margin.
  audioPlayerPadding: number
  pwaBottomPadding: number
  // True while a trailer fills its page.
  hideNavbar: boolean
  // The number of callers of `useHideSplitTop` that hide the split menu's top bar.
  splitTopHiddenCount: number
  hideSplitTop: boolean
  disableScroll: boolean
  showProgramDetails: boolean
  isOnboardingFinished: boolean
  // A new time makes grids read their items again, for example after a change of the viewer's own categories.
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
