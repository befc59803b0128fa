import { type RefObject, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import type { HeroEntries, HeroEntry } from '../../base/schemas/descriptor/elements'
import { useIsLoaderFocused } from '../../kit/components/FocusableLoader'
import { getInputCount } from '../../kit/focus/focus'
import { useHiddenHeroes } from './hiddenHeroes'

type HeroVisibility = {
  /** Index of the first hero that isn't hidden, or -1. */
  heroIndex: number
  hasHero: boolean
  /** Stays true when a hero returns. */
  wasWithoutHero: boolean
  /** Remounts the rails without a hero, so that they can take the first focus, unless the viewer has scrolled them. */
  railsKey: string
  /** Whether the hero takes the page's first focus. */
  heroTakesFocus: boolean
  onEmptyHero: (entry: HeroEntry, hasThrown?: boolean) => void
}

/**
 * The part of the `rails` that the viewer sees stays in place when a hero returns, unless the hero takes the focus.
 */
export function useHeroVisibility(hero: HeroEntries, rails?: RefObject<HTMLElement | null>): HeroVisibility {
  const { hiddenHeroes, hideHero, isScrolled } = useHiddenHeroes(rails)
  const heroIndex = hero.findIndex(entry => entry && !hiddenHeroes.includes(entry))
  const hasHero = heroIndex >= 0
  const [wasWithoutHero, setWasWithoutHero] = useState(!hasHero)
  const [railsKey, setRailsKey] = useState(hasHero ? 'under a hero' : 'alone')
  if (!hasHero && !wasWithoutHero) {
    setWasWithoutHero(true)
    if (!isScrolled) setRailsKey('alone')
  }
  const isLoaderFocused = useIsLoaderFocused()
  const [inputsBefore] = useState(getInputCount)
  const isStillFirst = wasWithoutHero && getInputCount() === inputsBefore
  const heroTakesFocus = isTV() ? isLoaderFocused || isStillFirst : !wasWithoutHero
  return { heroIndex, hasHero, wasWithoutHero, railsKey, heroTakesFocus, onEmptyHero: hideHero }
}
