// Contexts and hooks through which components know their page: its route, whether another page covers it, and whether
// it has an open dialog.
import {
  createContext,
  type EffectCallback,
  type RefObject,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import type { Route } from './routeTree'

/** True in a page that another one covers. */
export const CoveredContext = createContext(false)

export const useIsCovered = () => useContext(CoveredContext)

/** For event handlers that must not change when the page is covered. */
export function useIsCoveredRef(): RefObject<boolean> {
  const isCovered = useIsCovered()
  const ref = useRef(isCovered)
  ref.current = isCovered
  return ref
}

/** Runs the effect each time the page comes to the front, and its clean-up when the page is covered or closed. */
export function useFocusEffect(effect: EffectCallback): void {
  const isCovered = useIsCovered()
  useEffect(() => (isCovered ? undefined : effect()), [isCovered, effect])
}

export const RouteContext = createContext<Route | undefined>(undefined)

/** The route of the page that contains the caller. */
export const useRoute = () => useContext(RouteContext)

/** Counts the open dialogs in a part of a page. */
export const DialogCounterContext = createContext<((change: 1 | -1) => void) | undefined>(undefined)

/** While the caller is mounted and `isActive`, a `DeferWhileDialogOpen` around it causes no remount. */
export function usePreventRemount(isActive = true): void {
  const count = useContext(DialogCounterContext)
  useLayoutEffect(() => {
    if (!isActive) return
    count?.(1)
    return () => count?.(-1)
  }, [count, isActive])
}

/** Returns whether a dialog is open, and the function that counts dialogs for a `DialogCounterContext`. */
export function useDialogCounter(): [boolean, (change: 1 | -1) => void] {
  const [dialogs, setDialogs] = useState(0)
  const countOutside = useContext(DialogCounterContext)
  const count = useCallback(
    (change: 1 | -1) => {
      setDialogs(open => open + change)
      countOutside?.(change)
    },
    [countOutside],
  )
  return [dialogs > 0, count]
}
