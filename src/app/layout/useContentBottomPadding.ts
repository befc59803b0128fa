import { useUiStore } from '../stores/uiStore'
import { useNavigationClearance } from './navigationClearance'

export const useMiniPlayerPadding = (): number => useUiStore(state => state.audioPlayerPadding)

/** What a page leaves free at its end for the mini player and the menu. */
export const useContentBottomPadding = (): number => useMiniPlayerPadding() + useNavigationClearance().bottom
