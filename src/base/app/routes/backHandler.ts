// Hooks for the back key. A handler returns true if it has handled the press; otherwise the next handler is called.
import { type DependencyList, useCallback, useLayoutEffect, useRef } from 'react'
import { addBackHandler, type BackLevel } from '../../host/input/backKey'
import { useIsCovered } from './page'

type BackHandler = () => boolean

const ignorePress: BackHandler = () => false

/**
 * For components above a page, such as dialogs, keyboards and panels. Their handlers are called before those of pages.
 */
export function useBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('front', handler, deps)
}

/** For pages. Their handlers are called after those of the components above them. */
export function useFocusEffectBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('screen', handler, deps)
}

/** The back action of a page, which the browser's back button triggers too. */
export function useBackAction(action: (() => void) | undefined): void {
  const handler = () => {
    action?.()
    return action !== undefined
  }
  useHandlerAt('screen', handler, [action], action !== undefined)
}

// The handler is registered once and then replaced, because a second registration would come before the handlers of
// components that have opened since. A layout effect registers the handler before the first press can miss it.
function useHandlerAt(level: BackLevel, handler: BackHandler, deps: DependencyList, isSureToClose?: boolean): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the callers pass the dependencies
  const current = useCallback(handler, deps)
  const isCovered = useIsCovered()
  const registration = useRef<ReturnType<typeof addBackHandler>>(undefined)

  useLayoutEffect(() => {
    const added = addBackHandler(ignorePress, level)
    registration.current = added
    return () => added.remove()
  }, [level])

  useLayoutEffect(
    () => registration.current?.replace(isCovered ? ignorePress : current, isSureToClose && !isCovered),
    [isCovered, current, isSureToClose],
  )
}
