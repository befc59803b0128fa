import { useState } from 'react'
import type { ElementEntries } from '../schemas/descriptor/elements'
import { useLeftOutHeroes } from './leftOutHeroes'

/**
 * Whether a list of rails has a hero to show. One that reports that it is empty leaves its place to the rails, which then
 * begin anew: `hasStoodAlone` is their key. One that comes back stands above them, and the viewer stays where he is. Of
 * several, only the first that may show does: the next would lie below the window. `heroAt` is its place.
 */
export function useHasHero(hero: ElementEntries) {
  const { leftOut, leaveOut } = useLeftOutHeroes()
  const heroAt = hero.findIndex(entry => entry && !leftOut.includes(entry))
  const hasHero = heroAt >= 0
  const [hasStoodAlone, setStoodAlone] = useState(!hasHero)
  if (!hasHero && !hasStoodAlone) setStoodAlone(true)
  return { heroAt, hasHero, hasStoodAlone, onEmptyHero: leaveOut }
}
