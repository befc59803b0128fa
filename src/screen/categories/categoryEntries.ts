// What the category menu of a screen lists, which entry is chosen, and what a choice writes.
import { filterAgeRatings } from '../../app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { filterReleaseWindow } from '../../app/items/releaseWindow'
import { ScreenNames } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import { getMenuItemDisplayName, type MenuEntry } from '../../components/dropdown/choices'
import type { ContentItem } from '../../schemas/contentItem'

/** A category or a season. */
export type MenuSource = MenuEntry & {
  episodes?: readonly object[] | null
  number?: number | string | null
  external?: unknown
}

/** `index`: its place in the list that it came from. `extra` stands before the name, `length` after it. */
export type NavigationMenuEntry = MenuEntry & { index: number; label: { extra: string; name: string; length: string } }

const NOTHING: readonly MenuSource[] = []

/** The same list for as long as the stores hold the same. */
export function sourceOf(screen: string): readonly MenuSource[] {
  if (screen === ScreenNames.Seasons) return contentStore.getState().seriesNav.seasons as MenuSource[]
  return hasContentAdapter(screen) ? getContentAdapter(screen).getHydratedBundles().categories : NOTHING
}

export function selectedIndexOf(screen: string): number {
  if (screen === ScreenNames.Seasons) return contentStore.getState().seriesNav.seasonCategoryIndex
  const state = hasContentAdapter(screen) ? getContentAdapter(screen).getNavState() : undefined
  return state && 'categoryIndex' in state ? state.categoryIndex : 0
}

export function selectEntry(screen: string, index: number): void {
  if (screen !== ScreenNames.Seasons) getContentAdapter(screen).setNavState({ categoryIndex: index })
  else getContentAdapter('Series').setNavState({ seasonCategoryIndex: index, season: sourceOf(screen)[index] })
}

/** A category of the catalogue needs a title that the viewer may see. Seasons and the viewer's own lists always stay. */
export function entriesOf(screen: string, source: readonly MenuSource[]): NavigationMenuEntry[] {
  const isSeasons = screen === ScreenNames.Seasons
  return source.flatMap((record, index) => {
    const items = ((isSeasons ? record.episodes : record.items) ?? []) as readonly ContentItem[]
    const count = filterReleaseWindow(filterAgeRatings(items)).length
    if (count === 0 && !isSeasons && !record.categoryType && !record.customName) return []
    const label = {
      extra: isSeasons && record.number ? `${record.number}. ` : '',
      name: getMenuItemDisplayName(screen, record),
      length: screen === ScreenNames.Shorts && record.external ? '' : ` (${count})`,
    }
    return { ...record, items, index, label }
  })
}
