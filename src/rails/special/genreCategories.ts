// What the tiles of a genre rail or genre grid stand for, and where they lead.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { GenreEntry } from '../../tiles/navigation/Genre'
import { categoryKey } from '../multirail/categoryRows'
import { listTypeOf } from '../railElements'

type CategoryStyles = NonNullable<RailDescriptor['content']>['category_styles']

const seasonsInFront = () => contentStore.getState().seriesNav.seasons ?? []

export function getGenreCategoryData(styling: Pick<RailDescriptor, 'content'>): readonly GenreEntry[] {
  const type = listTypeOf(styling)
  if (type === ScreenNames.Seasons) return seasonsInFront() as readonly GenreEntry[]
  if (!hasContentAdapter(type)) return []
  const isVisible = createVisibilityFilter()
  const shown = getContentAdapter(type)
    .getHydratedBundles()
    .categories.map((category, index) => ({ ...category, index }))
    .filter(({ items }) => items.some(isVisible))
  return applyCategoryStyles(shown, styling.content?.category_styles)
}

const plain = (name: string | undefined) => name?.trim().toLowerCase() ?? ''

/** A style is for the category with its id, or with its name in any language. */
export function applyCategoryStyles(categories: readonly GenreEntry[], styles: CategoryStyles): readonly GenreEntry[] {
  if (!styles?.length) return categories
  return categories.map(category => {
    const { category_id: id, translations = [], customName } = category
    const names = [...translations.map(({ t }) => t), customName].map(plain).filter(Boolean)
    const match = styles.find(style => (id && style.category === id) || names.includes(plain(style.name)))
    return match ? { ...category, styling: match.styling } : category
  })
}

export function openGenreCategory(type: string | undefined, entries: readonly GenreEntry[], position: number): void {
  if (!type) return
  const categoryIndex = entries[position]?.index ?? position
  if (type === ScreenNames.Seasons) openSeason(categoryIndex)
  else if (hasContentAdapter(type)) {
    getContentAdapter(type).setNavState({ categoryIndex })
    // A grid beside the tiles follows at once.
    if (Navigation.getCurrentRoute()?.name === type) return
    Navigation.navigate(type, { category: categoryKey(entries[position] ?? {}, categoryIndex) })
  }
}

/** The page of a series follows the choice itself; any other page leads there. */
function openSeason(index: number): void {
  const season = seasonsInFront()[index]
  getContentAdapter('Series').setNavState({ seasonCategoryIndex: index, season, categoryIndex: index })
  const series = contentStore.getState().seriesNav.item
  if (!series || Navigation.getCurrentRoute()?.name === ScreenNames.Seasons) return
  Navigation.push(ScreenNames.Seasons, { contentId: series._id, seasonId: season?._id })
}
