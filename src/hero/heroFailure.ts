// Removes heroes that fail from a page, so that the rails get their space and the first focus.
import { createContext, useMemo, useState } from 'react'
import { useIsCovered } from '../app/routes/page'
import type { ScreenDescriptor } from '../schemas/descriptor'
import type { ElementEntry } from '../schemas/descriptor/elements'
import { useHiddenHeroes } from './hiddenHeroes'

/** Called by a hero that has failed or has nothing to show. */
export const HeroFailureContext = createContext<(entry: ElementEntry, hasThrown?: boolean) => void>(() => {})

/**
 * The screen without the heroes that have failed. A hero only returns while the page is covered, because the whole page
 * remounts for it.
 */
export function useWithoutFailedHeroes(descriptorScreen: ScreenDescriptor | undefined) {
  const { hiddenHeroes: latest, hideHero } = useHiddenHeroes()
  const [hiddenHeroes, setHiddenHeroes] = useState(latest)
  const isCovered = useIsCovered()
  if (hiddenHeroes !== latest && (isCovered || latest.length > hiddenHeroes.length)) setHiddenHeroes(latest)
  const screen = useMemo(
    () =>
      descriptorScreen && hiddenHeroes.length > 0
        ? { ...descriptorScreen, hero: descriptorScreen.hero?.filter(entry => !hiddenHeroes.includes(entry)) }
        : descriptorScreen,
    [descriptorScreen, hiddenHeroes],
  )
  return { screen, onHeroFailure: hideHero }
}
