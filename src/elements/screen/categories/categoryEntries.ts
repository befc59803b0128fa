// The entries of a screen's category menu, the selected one, and the changes that a selection makes.
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { filterReleaseWindow } from '../../../base/app/items/releaseWindow'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { contentStore } from '../../../base/app/stores/contentStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { type DropdownEntry, getMenuItemDisplayName } from '../../../kit/components/dropdown/choices'
import { memoized } from '../../../kit/styles/memoized'

/** A category, a season or a kind of playlists. */
export type MenuCategory = DropdownEntry & {
  episodes?: readonly object[] | null
  number?: number | string | null
  external?: unknown
}

/** `index` also counts the catalogue's empty categories, which the menu leaves out. */
export type NavigationMenuEntry = DropdownEntry & {
  index: number
  label: { extra: string; name: string; length: string }
}

const NOTHING: readonly MenuCategory[] = []

const PLAYLIST_KINDS = ['audio', 'video'] as const
const playlistKinds = memoized((...names: string[]): readonly MenuCategory[] =>
  names.map(name => ({ name, categoryType: 'playlists' })),
)

/** Must return the same list for an unchanged state, because selectors call this function. */
export function getMenuCategories(screen: string): readonly MenuCategory[] {
  if (screen === ScreenNames.My_Playlists) {
    return playlistKinds(...PLAYLIST_KINDS.map(kind => getTranslation(`${kind}_playlist`)))
  }
  if (screen === ScreenNames.Seasons) return contentStore.getState().seriesNav.seasons as MenuCategory[]
  return hasContentAdapter(screen) ? getContentAdapter(screen).getHydratedBundles().categories : NOTHING
}

export function selectedIndexOf(screen: string): number {
  if (screen === ScreenNames.My_Playlists) {
    return PLAYLIST_KINDS.indexOf(contentStore.getState().playlistNav.selectedKind)
  }
  if (screen === ScreenNames.Seasons) return contentStore.getState().seriesNav.seasonCategoryIndex
  const state = findContentAdapter(screen)?.getNavState()
  return state && 'categoryIndex' in state ? state.categoryIndex : 0
}

export function selectEntry(screen: string, index: number): void {
  if (screen === ScreenNames.My_Playlists) {
    contentStore.getState().setPlaylistNav({ selectedKind: PLAYLIST_KINDS[index] ?? 'video' })
  } else if (screen !== ScreenNames.Seasons) getContentAdapter(screen).setNavState({ categoryIndex: index })
  else getContentAdapter('Series').setNavState({ seasonCategoryIndex: index, season: getMenuCategories(screen)[index] })
}

/** Empty categories of the catalogue are left out. */
export function buildMenuEntries(screen: string, source: readonly MenuCategory[]): NavigationMenuEntry[] {
  const isSeasons = screen === ScreenNames.Seasons
  return source.flatMap((record, index) => {
    const items = ((isSeasons ? record.episodes : record.items) ?? []) as readonly ContentItem[]
    const count = filterReleaseWindow(filterAgeRatings(items)).length
    if (count === 0 && !isSeasons && !record.categoryType && !record.customName) return []
    const label = {
      extra: isSeasons && record.number ? `${record.number}. ` : '',
      name: getMenuItemDisplayName(screen, record),
      length: isUncounted(screen, record) ? '' : ` (${count})`,
    }
    return { ...record, items, index, label }
  })
}

/** The index of the selected entry, or of the first category if the selected one isn't listed. */
export function resolveSelectedEntryIndex(
  screen: string,
  entries: readonly NavigationMenuEntry[],
  selectedIndex: number,
): number {
  const isListed = screen === ScreenNames.Seasons || entries.some(({ index }) => index === selectedIndex)
  return isListed ? selectedIndex : (entries[0]?.index ?? selectedIndex)
}

const isUncounted = (screen: string, { external }: MenuCategory) =>
  screen === ScreenNames.My_Playlists || Boolean(screen === ScreenNames.Shorts && external)
