import { useEffect, useState } from 'react'
import { isTV } from '../app/device/platform'
import { type ElementEntries, elementsOf } from '../schemas/descriptor/elements'
import { getHeroData } from './heroData'

/** Whether a television's page has a hero to show. One without items, for this profile or at all, leaves its place to the rails. */
export function useHasHero(hero: ElementEntries): boolean {
  const isWanted = isTV() && hero.some(Boolean)
  const [isEmpty, setEmpty] = useState(false)
  useEffect(() => {
    if (!isWanted) return
    let isCurrent = true
    // The hero itself asks at the same time: both get the answer to one request.
    Promise.all(elementsOf(hero).map(({ styling }) => getHeroData(styling))).then(items => {
      if (isCurrent) setEmpty(items.flat().length === 0)
    })
    return () => {
      isCurrent = false
    }
  }, [hero, isWanted])
  return isWanted && !isEmpty
}
