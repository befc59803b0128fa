import { useUiStore } from '../stores/uiStore'
import { useNavigationClearance } from './navigationClearance'

export const useMiniPlayerPadding = (): number => useUiStore(state => state.audioPlayerPadding)

/** The padding at the end of a page that the mini player and the menu cover. */
export const useContentBottomPadding = (): number => useMiniPlayerPadding() + useNavigationClearance().bottom
