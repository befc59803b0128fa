// Taking over the back key. A handler returns true when it has dealt with the press.
import { type DependencyList, useCallback, useEffect, useRef } from 'react'
import { addBackHandler, type BackLevel } from '../../host/input/backKey'
import { useCovered } from './page'

type BackHandler = () => boolean

const passOn: BackHandler = () => false

// For what lies over a screen: dialogs, keyboards, players.
export function useBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('front', handler, deps)
}

// For the screen itself.
export function useFocusEffectBackHandler(handler: BackHandler, deps: DependencyList): void {
  useHandlerAt('screen', handler, deps)
}

// The registration lasts as long as the view, so that a renewed handler, or one that was covered for a while,
// keeps its place in the order.
function useHandlerAt(level: BackLevel, handler: BackHandler, deps: DependencyList): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller lists them, and is checked
  const current = useCallback(handler, deps)
  const isCovered = useCovered()
  const registration = useRef<ReturnType<typeof addBackHandler>>(undefined)

  useEffect(() => {
    const added = addBackHandler(passOn, level)
    registration.current = added
    return () => added.remove()
  }, [level])

  useEffect(() => registration.current?.renew(isCovered ? passOn : current), [isCovered, current])
}
