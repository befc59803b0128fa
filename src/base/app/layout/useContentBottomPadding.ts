import { useUiStore } from '../stores/uiStore'
import { useNavigationClearance } from './navigationClearance'

export const useMiniPlayerPadding = (): number => useUiStore(state => state.audioPlayerPadding)

/** The padding that keeps the end of a page clear of the mini player and of a menu at the bottom. */
export const useContentBottomPadding = (): number => useMiniPlayerPadding() + useNavigationClearance().bottom
