// How the arrows lead from one row of a page to the next.
import { HERO_KEYS } from '../hero/heroCollapse'

export const rowKey = (index: number) => `home-rail-${index}`

export const rowFocusOptions = (index: number, isLast: boolean, hasHero: boolean) => ({
  railFocusKey: rowKey(index),
  railNextFocusUp: index > 0 ? rowKey(index - 1) : hasHero ? HERO_KEYS : 'top-menu',
  railNextFocusDown: isLast ? undefined : rowKey(index + 1),
})
