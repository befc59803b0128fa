import { useState } from 'react'
import type { ElementEntries, ElementEntry } from '../schemas/descriptor/elements'
import { useLeftOutHeroes } from './leftOutHeroes'

type HeroVisibility = {
  /** Index of the visible hero: of several, only the first that has something to show, because the next is out of view. */
  heroAt: number
  hasHero: boolean
  /**
   * Part of the rails' key: without a hero they remount at the top of the page. It stays true when the hero returns, so
   * that the viewer keeps their position.
   */
  hasStoodAlone: boolean
  onEmptyHero: (entry: ElementEntry, hasThrown?: boolean) => void
}

/** Whether a list of rails has a hero above it. */
export function useHasHero(hero: ElementEntries): HeroVisibility {
  const { hiddenHeroes, hideHero } = useLeftOutHeroes()
  const heroAt = hero.findIndex(entry => entry && !hiddenHeroes.includes(entry))
  const hasHero = heroAt >= 0
  const [hasStoodAlone, setStoodAlone] = useState(!hasHero)
  if (!hasHero && !hasStoodAlone) setStoodAlone(true)
  return { heroAt, hasHero, hasStoodAlone, onEmptyHero: hideHero }
}
