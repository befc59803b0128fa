import { type RefObject, useState } from 'react'
import type { ElementEntries, ElementEntry } from '../schemas/descriptor/elements'
import { useHiddenHeroes } from './hiddenHeroes'

type HeroVisibility = {
  /** Index of the visible hero. If there are several, only the first one that has something to show is visible. */
  heroIndex: number
  hasHero: boolean
  /**
   * Part of the rails' key: without a hero they remount at the top of the page. It stays true when the hero returns, so
   * that the viewer keeps their position.
   */
  wasWithoutHero: boolean
  onEmptyHero: (entry: ElementEntry, hasThrown?: boolean) => void
}

/** Whether `rails` have a hero above them. On televisions, their list keeps its own scroll position. */
export function useHasHero(hero: ElementEntries, rails?: RefObject<HTMLElement | null>): HeroVisibility {
  const { hiddenHeroes, hideHero } = useHiddenHeroes(rails)
  const heroIndex = hero.findIndex(entry => entry && !hiddenHeroes.includes(entry))
  const hasHero = heroIndex >= 0
  const [wasWithoutHero, setWasWithoutHero] = useState(!hasHero)
  if (!hasHero && !wasWithoutHero) setWasWithoutHero(true)
  return { heroIndex, hasHero, wasWithoutHero, onEmptyHero: hideHero }
}
