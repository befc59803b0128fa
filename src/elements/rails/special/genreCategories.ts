// The categories of a genre rail or genre grid, and what their tiles open.
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import type { GenreEntry } from '../../tiles/navigation/Genre'
import { listTypeOf } from '../elements'
import { categoryKey } from '../multirail/categoryRows'

type CategoryStyles = NonNullable<RailDescriptor['content']>['category_styles']

const currentSeasons = () => contentStore.getState().seriesNav.seasons ?? []

export function getGenreCategoryData(styling: Pick<RailDescriptor, 'content'>): readonly GenreEntry[] {
  const type = listTypeOf(styling)
  if (type === ScreenNames.Seasons) return currentSeasons() as readonly GenreEntry[]
  if (!hasContentAdapter(type)) return []
  const isVisible = createVisibilityFilter()
  const shown = getContentAdapter(type)
    .getHydratedBundles()
    .categories.map((category, index) => ({ ...category, index }))
    .filter(({ items }) => items.some(isVisible))
  return applyCategoryStyles(shown, styling.content?.category_styles)
}

const normalize = (name: string | undefined) => name?.trim().toLowerCase() ?? ''

/** A style applies to the category with its id, or with its name in any language. */
export function applyCategoryStyles(categories: readonly GenreEntry[], styles: CategoryStyles): readonly GenreEntry[] {
  if (!styles?.length) return categories
  return categories.map(category => {
    const { category_id: id, translations = [], customName } = category
    const names = [...translations.map(({ t }) => t), customName].map(normalize).filter(Boolean)
    const match = styles.find(style => (id && style.category === id) || names.includes(normalize(style.name)))
    return match ? { ...category, styling: match.styling } : category
  })
}

export function openGenreCategory(type: string | undefined, entries: readonly GenreEntry[], entryIndex: number): void {
  if (!type) return
  const categoryIndex = entries[entryIndex]?.index ?? entryIndex
  if (type === ScreenNames.Seasons) openSeason(categoryIndex)
  else if (hasContentAdapter(type)) {
    getContentAdapter(type).setNavState({ categoryIndex })
    // If the type's page is in front, its grid follows the navigation state.
    if (Navigation.getCurrentRoute()?.name === type) return
    Navigation.navigate(type, { category: categoryKey(entries[entryIndex] ?? {}, categoryIndex) })
  }
}

/** Selects a season, and opens the page of its series unless that page is already in front. */
function openSeason(index: number): void {
  const season = currentSeasons()[index]
  getContentAdapter('Series').setNavState({ seasonCategoryIndex: index, season, categoryIndex: index })
  const series = contentStore.getState().seriesNav.item
  if (!series || Navigation.getCurrentRoute()?.name === ScreenNames.Seasons) return
  Navigation.push(ScreenNames.Seasons, { contentId: series._id, seasonId: season?._id })
}
