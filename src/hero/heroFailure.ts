// A hero that fails gives its room and the first focus to the rails: the screen goes on as if it had none.
import { createContext, useMemo } from 'react'
import type { ScreenDescriptor } from '../schemas/descriptor'
import type { ElementEntry } from '../schemas/descriptor/elements'
import { useLeftOutHeroes } from './leftOutHeroes'

/** Told by the hero that has failed, or that has nothing to show. */
export const HeroFailureContext = createContext<(entry: ElementEntry, hasThrown?: boolean) => void>(() => {})

export function useWithoutFailedHeroes(described: ScreenDescriptor | undefined) {
  const { leftOut, leaveOut } = useLeftOutHeroes(true)
  const screen = useMemo(
    () =>
      described && leftOut.length > 0
        ? { ...described, hero: described.hero?.filter(entry => !leftOut.includes(entry)) }
        : described,
    [described, leftOut],
  )
  return { screen, onHeroFailure: leaveOut }
}
