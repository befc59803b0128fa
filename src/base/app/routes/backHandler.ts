// Hooks for the back key, whose handlers return true if they have handled the press.
import { type DependencyList, useCallback, useLayoutEffect, useRef } from 'react'
import { addBackHandler, type BackLevel } from '../../host/input/backKey'
import { useIsCovered } from './page'

type BackHandler = () => boolean

const ignorePress: BackHandler = () => false

/** For handlers that are called before those of pages, such as that of a dialog. */
export function useBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('front', handler, deps)
}

/** For the handlers of pages, which are called after those of `useBackHandler`. */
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
// components that have opened since.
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
