// Focus keys of a page's rows, and the targets of the up and down keys.
import { HERO_FOCUS_KEYS } from '../hero/heroCollapse'

export const rowFocusKey = (index: number) => `home-rail-${index}`

export const rowFocusOptions = (index: number, isLast: boolean, hasHero: boolean) => ({
  railFocusKey: rowFocusKey(index),
  railNextFocusUp: index > 0 ? rowFocusKey(index - 1) : hasHero ? HERO_FOCUS_KEYS : 'top-menu',
  railNextFocusDown: isLast ? undefined : rowFocusKey(index + 1),
})
