// Removes heroes that fail from a page, so that the rails get their space and the first focus.
import { createContext, useMemo } from 'react'
import type { ScreenDescriptor } from '../schemas/descriptor'
import type { ElementEntry } from '../schemas/descriptor/elements'
import { useHiddenHeroes } from './hiddenHeroes'

/** Called by a hero that has failed or has nothing to show. */
export const HeroFailureContext = createContext<(entry: ElementEntry, hasThrown?: boolean) => void>(() => {})

export function useWithoutFailedHeroes(descriptorScreen: ScreenDescriptor | undefined) {
  const { hiddenHeroes, hideHero } = useHiddenHeroes(true)
  const screen = useMemo(
    () =>
      descriptorScreen && hiddenHeroes.length > 0
        ? { ...descriptorScreen, hero: descriptorScreen.hero?.filter(entry => !hiddenHeroes.includes(entry)) }
        : descriptorScreen,
    [descriptorScreen, hiddenHeroes],
  )
  return { screen, onHeroFailure: hideHero }
}
