// Taking over the back key. A handler returns true when it has dealt with the press.
import { type DependencyList, useCallback, useLayoutEffect, useRef } from 'react'
import { addBackHandler, type BackLevel } from '../../host/input/backKey'
import { useIsCovered } from './page'

type BackHandler = () => boolean

const passOn: BackHandler = () => false

/** For what lies over a screen: dialogs, keyboards, players. */
export function useBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('front', handler, deps)
}

/** For the screen itself. */
export function useFocusEffectBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('screen', handler, deps)
}

/**
 * The way back of a page that may have none beneath it, as those of the start. It holds for the browser's back button
 * too. Without one the press is left to others.
 */
export function useBackAction(leave: (() => void) | undefined): void {
  const handler = () => {
    leave?.()
    return leave !== undefined
  }
  useHandlerAt('screen', handler, [leave], leave !== undefined)
}

// The registration lasts as long as the view, so that a renewed handler, or one that was covered for a while,
// keeps its place in the order. It begins before the view is seen: what comes by itself may be answered at once.
function useHandlerAt(level: BackLevel, handler: BackHandler, deps: DependencyList, closes?: boolean): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists them, and is checked
  const current = useCallback(handler, deps)
  const isCovered = useIsCovered()
  const registration = useRef<ReturnType<typeof addBackHandler>>(undefined)

  useLayoutEffect(() => {
    const added = addBackHandler(passOn, level)
    registration.current = added
    return () => added.remove()
  }, [level])

  useLayoutEffect(
    () => registration.current?.renew(isCovered ? passOn : current, closes && !isCovered),
    [isCovered, current, closes],
  )
}
