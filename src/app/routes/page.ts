// Where a view stands in the tree of open pages.
import {
  createContext,
  type EffectCallback,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
} from 'react'
import type { Route } from './routeTree'

/** True below a scene that another one covers. Covered scenes stay mounted, but don't answer keys. */
export const CoveredContext = createContext(false)

export const useIsCovered = () => useContext(CoveredContext)

/** Runs the effect each time the page comes to the front, and its clean-up when the page is covered or closed. */
export function useFocusEffect(effect: EffectCallback): void {
  const isCovered = useIsCovered()
  useEffect(() => (isCovered ? undefined : effect()), [isCovered, effect])
}

export const RouteContext = createContext<Route | undefined>(undefined)

/** The route whose page the caller is in. */
export const useRoute = () => useContext(RouteContext)

/** Counts the open dialogs of a page that a new layout builds anew. */
export const DialogCountContext = createContext<((change: 1 | -1) => void) | undefined>(undefined)

/** The page isn't built anew beneath the caller while `isKept`: what it holds would be lost. */
export function usePreventRemount(isKept = true): void {
  const count = useContext(DialogCountContext)
  useLayoutEffect(() => {
    if (!isKept) return
    count?.(1)
    return () => count?.(-1)
  }, [count, isKept])
}

/** Whether a dialog is open below a `DialogCountContext` that holds the second. */
export function useDialogCount(): [boolean, (change: 1 | -1) => void] {
  const [dialogs, setDialogs] = useState(0)
  const count = useCallback((change: 1 | -1) => setDialogs(open => open + change), [])
  return [dialogs > 0, count]
}
