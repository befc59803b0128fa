// Contexts and hooks through which components know their page: its route, whether another page covers it, and whether
// it has an open dialog.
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

/** True in a page that another one covers. Covered pages stay mounted, but don't handle keys. */
export const CoveredContext = createContext(false)

export const useIsCovered = () => useContext(CoveredContext)

/** Runs the effect each time the page comes to the front, and its clean-up when the page is covered or closed. */
export function useFocusEffect(effect: EffectCallback): void {
  const isCovered = useIsCovered()
  useEffect(() => (isCovered ? undefined : effect()), [isCovered, effect])
}

export const RouteContext = createContext<Route | undefined>(undefined)

/** The route of the page that contains the caller. */
export const useRoute = () => useContext(RouteContext)

/** Counts the open dialogs of a page that may remount when its layout changes. */
export const DialogCountContext = createContext<((change: 1 | -1) => void) | undefined>(undefined)

/** Prevents a remount of the page while the caller is mounted and `isActive`, because its state would be lost. */
export function usePreventRemount(isActive = true): void {
  const count = useContext(DialogCountContext)
  useLayoutEffect(() => {
    if (!isActive) return
    count?.(1)
    return () => count?.(-1)
  }, [count, isActive])
}

/**
 * Returns whether a dialog is open, and the function for the `DialogCountContext` that counts them. The one around the
 * caller counts them, too.
 */
export function useDialogCount(): [boolean, (change: 1 | -1) => void] {
  const [dialogs, setDialogs] = useState(0)
  const countOutside = useContext(DialogCountContext)
  const count = useCallback(
    (change: 1 | -1) => {
      setDialogs(open => open + change)
      countOutside?.(change)
    },
    [countOutside],
  )
  return [dialogs > 0, count]
}
