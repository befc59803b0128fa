import { useUiStore } from '../stores/uiStore'
import { useNavigationClearance } from './navigationClearance'

/** What a page leaves free at its end for the mini player and the menu. */
export function useContentBottomPadding(): number {
  const miniPlayer = useUiStore(state => (state.isMiniPlayerVisible ? state.audioPlayerPadding : 0))
  return miniPlayer + useNavigationClearance().bottom
}
