import { type RefObject, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import type { ElementEntries, ElementEntry } from '../../base/schemas/descriptor/elements'
import { useIsLoaderFocused } from '../../kit/components/FocusableLoader'
import { getInputCount } from '../../kit/focus/focus'
import { useHiddenHeroes } from './hiddenHeroes'

type HeroVisibility = {
  /** Index of the first hero that isn't hidden, or -1. */
  heroIndex: number
  hasHero: boolean
  /** Stays true when a hero returns, so that the rails aren't remounted. */
  wasWithoutHero: boolean
  /** Whether the hero takes the page's first focus. */
  heroTakesFocus: boolean
  onEmptyHero: (entry: ElementEntry, hasThrown?: boolean) => void
}

/**
 * The part of the `rails` that the viewer sees stays in place when a hero returns, unless the hero takes the focus.
 */
export function useHasHero(hero: ElementEntries, rails?: RefObject<HTMLElement | null>): HeroVisibility {
  const { hiddenHeroes, hideHero } = useHiddenHeroes(rails)
  const heroIndex = hero.findIndex(entry => entry && !hiddenHeroes.includes(entry))
  const hasHero = heroIndex >= 0
  const [wasWithoutHero, setWasWithoutHero] = useState(!hasHero)
  if (!hasHero && !wasWithoutHero) setWasWithoutHero(true)
  const isLoaderFocused = useIsLoaderFocused()
  const [inputsBefore] = useState(getInputCount)
  const isStillFirst = wasWithoutHero && getInputCount() === inputsBefore
  const heroTakesFocus = isTV() ? isLoaderFocused || isStillFirst : !wasWithoutHero
  return { heroIndex, hasHero, wasWithoutHero, heroTakesFocus, onEmptyHero: hideHero }
}
